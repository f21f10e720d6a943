import { defineArea } from '../area'

export const child = defineArea({})
