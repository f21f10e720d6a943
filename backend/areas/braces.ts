import { defineArea } from '../area'

export const braces = defineArea({})
