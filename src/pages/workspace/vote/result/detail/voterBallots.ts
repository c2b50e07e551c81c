/*
 * Prepares a voter's ballot for display by joining its answers with the questions of the activity.
 * `questionsOf` looks up the question of each answer, then pairs each offered choice with the
 * voter's, and `resultOf` picks text and color. `isVoid` works on the raw ballot instead and looks
 * only at the status of its choices.
 */
import type { VoteQuestion } from '@/common/api/phoneBallot'
import type { VoterAnswer, VoterBallot, VoterChoice } from '@/common/api/vote'
import { alike } from '@/common/utils/copy'

type AskedQuestion = Pick<VoteQuestion, 'voteId' | 'voteName' | 'choiceLst'>

/** A choice of a ballot with its result. */
interface ShownChoice {
  text: string
  result: string
  color: string
}

const results: Record<number, [text: string, color: string]> = {
  1: ['赞同', '#80D450'],
  2: ['反对', '#FD6534'],
  3: ['弃权', '#FFA400'],
  4: ['未选', '#666666'],
  5: ['废除', '#999999'],
}
/**
 * Applies only to choices with status 4, keyed by the answer's `fromMostCode`.
 */
const majority: Record<number, string> = { 2: '从多', 3: '不从多' }

/** Returns the questions that a ballot answers, with their choices in the original order. */
export function questionsOf({ state, dataList }: VoterBallot, { kindLst }: { kindLst?: { voteLst?: AskedQuestion[] | null }[] | null }) {
  // Joins the questions of all kinds into one list. Either level may be null.
  const questions = ([] as AskedQuestion[]).concat(...(kindLst ?? []).map(({ voteLst }) => voteLst ?? []))
  return (dataList ?? []).map((answer) => {
    // Ids may be a number on one side and text on the other, hence `alike` instead of a strict
    // comparison.
    const question = questions.find(({ voteId }) => alike(voteId, answer.voteId))
    const choices = (question?.choiceLst ?? []).map(({ choiceId, choiceValue }): ShownChoice => {
      // In a ballot with state 0 each choice shows as 未选, whatever status was recorded.
      const [result, color] =
        state === 0
          ? results[4]
          : resultOf(
              answer,
              answer.voterChoiceList?.find((choice) => alike(choice.choiceId, choiceId)),
            )
      return { text: choiceValue, result, color }
    })
    return { title: question?.voteName ?? '', choices }
  })
}

/** Tells whether a ballot is void or doesn't exist any more. */
export function isVoid(ballot: VoterBallot | undefined): boolean {
  const choices = ([] as VoterChoice[]).concat(...(ballot?.dataList ?? []).map(({ voterChoiceList }) => voterChoiceList ?? []))
  // The length is checked because `every` is true for an empty list: a ballot without recorded
  // choices isn't void.
  return !ballot || (choices.length > 0 && choices.every(({ status }) => status === 5))
}

function resultOf({ voteCode, fromMostCode = 0 }: VoterAnswer, choice?: VoterChoice): [text: string, color: string] {
  // Status 0 has no entry in `results`, so the text chosen here reaches the last line as the
  // fallback.
  const { status, choiceStatus } = choice ?? { status: 0, choiceStatus: String(voteCode).startsWith('A') ? '未投票' : '待唱票' }
  // With status 4, a `fromMostCode` of 2 gives 从多. The default 0 has no entry, so the result stays
  // 未选.
  if (status === 4 && majority[fromMostCode]) return [majority[fromMostCode], '#82C7F3']
  return results[status] ?? [choiceStatus, '#1890ff']
}
