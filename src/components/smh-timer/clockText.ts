const twoDigits = (count: number) => String(count).padStart(2, '0')

/** Formats seconds as minutes and seconds: 125 is "02:05". */
export const clockText = (seconds: number) => `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`
