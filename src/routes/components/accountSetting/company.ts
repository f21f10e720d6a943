/** Of the web site, given by the ministry. */
export const FILING_NUMBER = import.meta.env.VITE_FILING_NUMBER ?? ''

/** A PDF: its address, or its path below the uploaded files. */
export const COMPANY_CERTIFICATE = import.meta.env.VITE_COMPANY_CERTIFICATE || 'document/companyCertificate.pdf'
