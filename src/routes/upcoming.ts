/** Titles of the pages that are still to come; an entry goes when its page arrives. */
export const upcoming: Record<string, string> = {}
