import type { UserVoteInfo } from '@/common/api/phoneBallot'
import type { VoteResults } from '@/common/api/pollTickets'
import { collection } from '../../collection'
import { freeCode } from '../electors/votes'
import { topicByCode } from '../meetings/topics'

/** Vote codes that were given out for a call or a ballot, and the meeting that they belong to. */
export const givenCodes = collection<{ voteCode: string; subjectCode: string }>(() => [])

export function giveCode(subjectCode: string): string {
  const voteCode = freeCode(subjectCode)
  givenCodes.push({ voteCode, subjectCode })
  return voteCode
}

/** Converts the answers that staff have entered for an owner into the form in which tickets keep a ballot. */
export const ballotFrom = (answers: UserVoteInfo[]): VoteResults =>
  answers.map(({ voteId, corporalWish, chioceLst }) => {
    const { code, fastButtonList, optionList } = topicByCode(voteId)
    // A voter who chooses "with the majority" or "not with the majority" for the whole topic marks no options.
    const majority = fastButtonList.find(({ type }) => (type === 4 || type === 5) && type === corporalWish + 2)
    const resultOf = (option: string) => majority?.status ?? chioceLst.find(({ choiceId }) => choiceId === option)?.choiceStatus ?? 4
    return {
      code,
      corporalWish,
      optionLst: optionList.map((option) => ({ code: option.code, title: option.title, result: resultOf(option.code) })),
    }
  })
