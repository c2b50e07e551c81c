/** A page of the mini program. Only what would end a value is escaped: the rest is read there as it stands. */
export const miniProgramPath = (page: string, values: Record<string, string | number>) =>
  `${page}?${Object.entries(values)
    .map(([key, value]) => `${key}=${String(value).replace(/[%&#?=]/g, (sign) => encodeURIComponent(sign))}`)
    .join('&')}`
