/** A mobile number of the mainland, as it is typed: no blanks, no country code. */
export const isMobileNumber = (text: string) => /^1[3-9]\d{9}$/.test(text)
