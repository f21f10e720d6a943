/** The partner's line of fixed dentures, which is made elsewhere. */
export const PARTNER_BRAND = 'vazu'
