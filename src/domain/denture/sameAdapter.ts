import type { ImplantAdapter } from '@/domain/records/requirement'

const FIELDS = ['adapterSeries', 'adapterModel', 'alternatFactory'] as const

/** The adapted system that an implant has, as it is offered. */
export const sameAdapter = (offered: ImplantAdapter[], chosen: ImplantAdapter): ImplantAdapter | undefined =>
  offered.find((adapter) => FIELDS.every((field) => adapter[field] === chosen[field]))
