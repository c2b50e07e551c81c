/**
 * Returns the address of a page in the mini program. Only characters with a meaning in addresses, such as "&", are escaped: the mini
 * program reads all others as they are.
 */
export const miniProgramPath = (page: string, values: Record<string, string | number>) =>
  `${page}?${Object.entries(values)
    .map(([key, value]) => `${key}=${String(value).replace(/[%&#?=]/g, (sign) => encodeURIComponent(sign))}`)
    .join('&')}`
