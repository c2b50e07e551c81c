import { randomInt } from 'node:crypto'
import { fail } from '../../service'
import { now } from '../../time'
import { typedCode } from '../electors/votes'
import { answers, answersTo, newAnswer, type Answer, type AnswerPlan } from './answers'
import type { Survey } from './survey'

/**
 * Records an answer, or that a participant has joined. With a join code, changes the record with this code; without a code, adds a
 * record. If the survey has no list of participants, `participantCode` can also name the record to change.
 */
export function takeAnswer(survey: Survey, { participantCode = '', joinCode, ...given }: AnswerPlan): Answer {
  const typed = typedCode(joinCode)
  const known = typed ? recordWithCode(survey, typed) : answersTo(survey).find(({ code }) => code === participantCode)
  if (known) {
    if (known.status !== 2) fail(`参与码${known.joinCode}已填写，不能重复使用`)
    if (survey.useParticipantFlag && known.participantCode !== participantCode) fail(`参与码${known.joinCode}属于其他参与者`)
    return Object.assign(known, given, { joinDate: now() })
  }
  const answer = newAnswer(survey.code, {
    ...given,
    joinCode: freeCode(survey),
    participantCode: survey.useParticipantFlag ? participantCode : '',
  })
  answers.push(answer)
  return answer
}

/** Records a join code that was left at the door. With `answered`, the sheet was also taken back filled in. */
export function handOutCode(survey: Survey, participantCode: string, joinCode: string, answered: boolean): void {
  const known = answersTo(survey).find((answer) => answer.joinCode === joinCode)
  if (known && known.participantCode !== participantCode) fail(`参与码${joinCode}属于其他参与者`)
  const answer = known ?? newAnswer(survey.code, { status: 2, voteType: 2, participantCode, joinCode })
  if (!known) answers.push(answer)
  if (answered && answer.status === 2) Object.assign(answer, { status: 4, joinDate: now() })
}

const recordWithCode = (survey: Survey, typed: string) =>
  answersTo(survey).find(({ joinCode }) => joinCode === typed) ?? fail(`参与码${typed}不存在`)

function freeCode(survey: Survey): string {
  const code = `${'QRSTUVWX'[randomInt(8)]}${randomInt(10000, 100000)}`
  return answersTo(survey).some(({ joinCode }) => joinCode === code) ? freeCode(survey) : code
}
