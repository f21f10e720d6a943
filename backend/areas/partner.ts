import { defineArea } from '../area'

export const partner = defineArea({})
