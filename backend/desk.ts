import type { Hono } from 'hono'
import type { Backend } from './app'

export function desk(_app: Hono, _backend: Backend) {}
