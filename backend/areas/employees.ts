import { defineArea } from '../area'

export const employees = defineArea({})
