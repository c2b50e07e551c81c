import { type AnswerRecord, listAnswersWithoutParticipant, listParticipantAnswers } from '@/common/api/wjAnswers'
import { usesParticipants } from '@/common/api/wjSurvey'
import type { ListLookUp } from '@/mixins/saving/useLookUp'
import { findRecorded, type SentTicket } from '@/features/tickets/recordedTicket'

export interface AnswerPlace {
  surveyCode: string
  /** Code of the participant, on a page about one participant. */
  participantCode?: string
  joinCode?: string
}

/**
 * Loads the records of a participant. In a survey without a list of participants, `participantCode` can only be the code of a record,
 * so the records are found by `joinCode` instead.
 */
export async function listRecords({ surveyCode, participantCode, joinCode = '' }: AnswerPlace): Promise<AnswerRecord[] | null | undefined> {
  const isOnList = participantCode && (await usesParticipants(surveyCode)).data?.useParticipantFlag !== false
  if (isOnList) return (await listParticipantAnswers(participantCode)).data
  const { data: page } = await listAnswersWithoutParticipant({ surveyCode, joinCode, startDate: '', endDate: '', pageNo: 1, pageSize: 20 })
  return page?.data
}

/**
 * Finds a recorded answer after a lost response. Call when the form opens; `place.joinCode` is the code of the record that is being
 * completed. Returns 'askUser' if no request can tell: a survey without a list of participants returns its answers page by page.
 */
export const findEntered = <Sent extends object>(
  place: AnswerPlace,
  ticketOf: (sent: Sent) => SentTicket,
): 'askUser' | ListLookUp<Sent, AnswerRecord> =>
  place.participantCode || place.joinCode ? findRecorded(() => listRecords(place), ticketOf) : 'askUser'
