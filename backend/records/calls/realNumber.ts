const base64 = (text: string) => Buffer.from(text).toString('base64url')

/** Encodes a phone number, which is sent beside its masked form. A number without its area code lacks the fields around it. */
export const encodedNumber = (phoneNum: string) => base64(base64(phoneNum.length > 8 ? `业主_${phoneNum}_1` : phoneNum))
