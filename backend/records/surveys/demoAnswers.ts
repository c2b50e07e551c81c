import dayjs from 'dayjs'
import type { VoteChannel } from '@/common/api/pollBallot'
import { normalizeSurveyTicket } from '@/features/survey/surveySheet'
import { demoFile } from '../../files'
import { day, now } from '../../time'
import type { AnswerPlan } from './answers'
import { demoResults } from './demoResults'
import { participantsOf, type Participant } from './participants'
import { sheetOf } from './sheets'
import type { Survey } from './survey'

/** Returns the answers so far. No answer is random, so every start shows the same answers. */
export function demoAnswers(survey: Survey): AnswerPlan[] {
  if (!survey.published || now() < survey.startDate) return []
  const plans = survey.useParticipantFlag
    ? participantsOf(survey).flatMap((participant, index) =>
        plansOf(participant, index).map((plan): AnswerPlan => ({ participantCode: participant.code, ...plan })),
      )
    : Array.from({ length: answersWithoutList(survey) }, (_, index) => usual[index % usual.length]).flat()
  const sheet = normalizeSurveyTicket(sheetOf(survey))
  const lastDay = Math.max(1, dayjs().diff(survey.endDate, 'day') + 1)
  const firstDay = dayjs().diff(survey.startDate, 'day')
  return plans.map((plan, index) => ({
    joinCode: `${survey.useParticipantFlag ? 'Q' : 'W'}${30_000 + Number(survey.code.slice(2)) * 7 + index}`,
    joinDate: day(-Math.max(lastDay, firstDay - (index % 9)), `${9 + (index % 11)}:${10 + ((index * 7) % 50)}`.padStart(5, '0')),
    results: plan.status === 3 ? demoResults(sheet, index) : undefined,
    ...plan,
  }))
}

/** Returns the number of join codes in a survey without a list of participants: 0 for WJ2007, 12 to 51 for the others. */
const answersWithoutList = ({ code }: Survey) => (code === 'WJ2007' ? 0 : 12 + ((Number(code.slice(2)) * 17) % 40))

const plan = (status: number, voteType: VoteChannel, given: Partial<AnswerPlan> = {}): AnswerPlan => ({ status, voteType, ...given })

const usual: AnswerPlan[][] = [[plan(3, 1)], [plan(3, 1)], [plan(2, 2)], [plan(3, 3)], [plan(3, 1)], [plan(4, 5)], [plan(3, 2)]]

const plansOf = ({ surveyCode, household }: Participant, index: number): AnswerPlan[] =>
  (surveyCode === 'WJ2001' && known[household.houseName]) ||
  ((index + Number(surveyCode.slice(2))) % 5 < 2 ? [] : usual[index % usual.length])

/** Answers of the participants that are worth looking at in WJ2001, by house name. */
const known: Record<string, AnswerPlan[]> = {
  '1幢1单元101室': [plan(3, 1), plan(4, 5), plan(2, 2)],
  '1幢1单元102室': [],
  '1幢1单元201室': [plan(3, 3, { voiceUrl: demoFile('上门回访录音（陈慕华）.wav') })],
  '1幢1单元202室': [plan(4, 2)],
  '1幢1单元301室': [plan(2, 2)],
  '1幢1单元302室': [],
  '1幢2单元101室': [plan(2, 5)],
  '1幢2单元102室': [],
  '1幢2单元201室': [],
  '1幢2单元301室': [],
  '2幢1单元202室': [],
}
