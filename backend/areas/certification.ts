import { defineArea } from '../area'

export interface Certification {
  userId: string
  companyName: string
  permitLicense: string
  businessLicense: string
  /** 0 waits, 1 approved, 2 refused. */
  authStatus: 0 | 1 | 2
  result: string
}

declare module '../area' {
  interface State {
    certifications: Certification[]
  }
}

export const certification = defineArea({
  seed: () => ({ certifications: [] }),
})
