import type { RemarkTag } from './remark-tags.vue'

// A remark consists of pieces between ";": tapped phrases and typed text. Except in `togglePhrase`, a phrase is only found as a whole
// piece: the remark "已出租给亲戚" doesn't have the phrase "出租".

const isPiece = (phrase: string) => (piece: string) => piece.trim() === phrase

export function addPhrase(remark: string, phrase: string): string {
  if (!phrase || remark.split(';').some(isPiece(phrase))) return remark
  return remark ? `${remark.replace(/;$/, '')};${phrase}` : phrase
}

/** Removes blank and repeated pieces. */
export const tidyRemark = (remark: string) =>
  [
    ...new Set(
      remark
        .split(';')
        .map((piece) => piece.trim())
        .filter(Boolean),
    ),
  ].join(';')

export function removePhrase(remark: string, phrase: string): string {
  return remark
    .split(';')
    .filter((piece) => !isPiece(phrase)(piece))
    .join(';')
}

/**
 * Returns whether the user has written or tapped anything. Phrases from earlier visits, with which the remark may begin, don't count.
 */
export const isOwnRemark = (remark: string, tags: RemarkTag[]): boolean =>
  tags.some(({ checked, wasNoted }) => checked !== wasNoted) ||
  remark.split(';').some((piece) => piece.trim() && !tags.some(({ wasNoted, text }) => wasNoted && isPiece(text)(piece)))

// Adds a phrase to a remark, or removes the phrase if the remark contains it anywhere, even inside a longer word.

export function togglePhrase(remark: string, phrase: string): string {
  if (!remark.includes(phrase)) return remark ? `${remark};${phrase}` : phrase
  return remark.replace(`;${phrase}`, '').replace(phrase, '').replace(/^;/, '')
}
