const base64 = (text: string) => Buffer.from(text).toString('base64url')

/** Encodes a phone number, which is sent beside its masked form. "业主_" and "_1" surround the number, unless it lacks the area code. */
export const encodedNumber = (phoneNum: string) => base64(base64(phoneNum.length > 8 ? `业主_${phoneNum}_1` : phoneNum))
