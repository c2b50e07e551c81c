import type { RemarkTag } from './remark-tags.vue'

// A remark is made of pieces between ";": phrases that were tapped and what was typed. A phrase counts as there only
// where it is a whole piece, so that "出租" leaves "已出租给亲戚" alone.

const isPiece = (phrase: string) => (piece: string) => piece.trim() === phrase

export function addPhrase(remark: string, phrase: string): string {
  if (!phrase || remark.split(';').some(isPiece(phrase))) return remark
  return remark ? `${remark.replace(/;$/, '')};${phrase}` : phrase
}

/** Without blank and repeated pieces. */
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

/** Whether the user has written or tapped anything: the phrases noted at earlier visits, which may begin the remark, don't count. */
export const isOwnRemark = (remark: string, tags: RemarkTag[]): boolean =>
  tags.some(({ checked, wasNoted }) => checked !== wasNoted) ||
  remark.split(';').some((piece) => piece.trim() && !tags.some(({ wasNoted, text }) => wasNoted && isPiece(text)(piece)))

// Where a remark is taken as one text, a phrase counts as there wherever its words stand.

export function togglePhrase(remark: string, phrase: string): string {
  if (!remark.includes(phrase)) return remark ? `${remark};${phrase}` : phrase
  return remark.replace(`;${phrase}`, '').replace(phrase, '').replace(/^;/, '')
}
