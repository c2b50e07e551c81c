import type { SentQuestion } from '@/common/api/wjSheet'

/** Returns a question whose options are named by their places: "Q1-1" is the first option of "Q1". */
export const choice = (code: string, type: number, title: string, texts: string[], given: Partial<SentQuestion> = {}): SentQuestion => ({
  code,
  type,
  title,
  optionList: texts.map((text, index) => ({ code: `${code}-${index + 1}`, value: `${code}-${index + 1}`, text, sortOrder: index + 1 })),
  ...given,
})
