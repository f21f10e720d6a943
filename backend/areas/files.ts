import { defineArea } from '../area'

export const files = defineArea({})
