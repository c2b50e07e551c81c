/*
 * Builds reproducible demo ballots: each topic gets a mood number from `taste` and its place,
 * which selects either one majority answer for the whole topic or a separate result for each
 * option.
 */
import type { VoteResults } from '@/common/api/pollTickets'
import { topicsOf, type Topic } from '../meetings/topics'

/** Returns a filled-in ballot. `taste` is a number that varies the choices; the first options get the most approvals. */
export const demoBallot = (subjectCode: string, taste: number): VoteResults =>
  topicsOf(subjectCode).map((topic, place) => {
    const mood = taste * 7 + place
    // With `taste` 1, the second topic has mood 7 + 1 = 8 and follows the majority, provided that
    // it has a button of type 4.
    const majority = mood % 9 === 8 ? topic.fastButtonList.find(({ type }) => type === 4) : undefined
    const results = majority ? topic.optionList.map(() => majority.status) : resultsOf(topic, mood)
    return {
      code: topic.code,
      corporalWish: majority ? 2 : 1,
      optionLst: topic.optionList.map(({ code, title }, index) => ({ code, title, result: results[index] })),
    }
  })

function resultsOf({ optionList, maxAgreeNum, buttonList }: Topic, mood: number): number[] {
  let left = maxAgreeNum > 0 ? maxAgreeNum : optionList.length
  const otherwise = buttonList.some(({ status }) => status === 2) ? 2 : 4
  return optionList.map((_, index) => {
    const likes = (mood + index * 3) % 10 < 8 - index / 2
    // `left` drops only for a liked option, because && skips the decrement otherwise, so approvals
    // never exceed `maxAgreeNum` when that is set.
    return likes && left-- > 0 ? 1 : otherwise
  })
}
