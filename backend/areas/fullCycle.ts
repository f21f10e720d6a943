import { defineArea } from '../area'

export const fullCycle = defineArea({})
