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
 * Returns the `findOutcome` for entered answers. Call when the form opens: after a lost response, it looks for a record that is new or
 * has changed since. `place.joinCode` is the code of a record that the answers complete. Without a participant and without this code
 * the user is asked, because the server lists the answers page by page, and no request can tell.
 */
export const findEntered = <Sent extends object>(
  place: AnswerPlace,
  ticketOf: (sent: Sent) => SentTicket,
): 'askUser' | ListLookUp<Sent, AnswerRecord> =>
  place.participantCode || place.joinCode ? findRecorded(() => listRecords(place), ticketOf) : 'askUser'
