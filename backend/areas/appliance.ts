import { defineArea } from '../area'

export const appliance = defineArea({})
