import { RequestFailed } from '@/api/requst'

/** Nobody knows whether the request has arrived: what it asked for may be done. */
export const isUnanswered = (error: unknown): boolean => error instanceof RequestFailed && error.code === undefined
