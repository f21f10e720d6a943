import { defineArea } from '../area'

export const bracketGuide = defineArea({})
