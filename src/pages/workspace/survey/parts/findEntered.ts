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
 * Finds a recorded answer after a lost response. Call when the form opens. `place.joinCode`: code of the record that the answers
 * complete. Returns 'askUser' for a new answer to a survey without a list of participants: the server returns such answers page by
 * page, so no request can tell.
 */
export const findEntered = <Sent extends object>(
  place: AnswerPlace,
  ticketOf: (sent: Sent) => SentTicket,
): 'askUser' | ListLookUp<Sent, AnswerRecord> =>
  place.participantCode || place.joinCode ? findRecorded(() => listRecords(place), ticketOf) : 'askUser'
