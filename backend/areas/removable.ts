import { defineArea } from '../area'

export const removable = defineArea({})
