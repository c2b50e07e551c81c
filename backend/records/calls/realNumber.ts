const base64 = (text: string) => Buffer.from(text).toString('base64url')

/** A number as it travels beside its masked form. One without its area code was never given the fields around it. */
export const encodedNumber = (phoneNum: string) => base64(base64(phoneNum.length > 8 ? `业主_${phoneNum}_1` : phoneNum))
