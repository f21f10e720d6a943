export function findSharedParts(): Map<string, string>
export function writePartTypes(): void
