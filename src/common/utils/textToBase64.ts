/** Base64 of the text in UTF-8. */
export const textToBase64 = (text: string) => btoa(String.fromCharCode(...new TextEncoder().encode(text)))
