import { defineArea } from '../area'

export const account = defineArea({})
