import { type AnswerRecord, listAnswersWithoutParticipant, listParticipantAnswers } from '@/common/api/wjAnswers'
import { usesParticipants } from '@/common/api/wjSurvey'
import type { ListLookUp } from '@/mixins/saving/useLookUp'
import { findRecorded, type SentTicket } from '@/features/tickets/recordedTicket'

export interface AnswerPlace {
  surveyCode: string
  /** Of whom the page is about, if it is about one participant. */
  participantCode?: string
  joinCode?: string
}

/** The records of a participant; where anybody may answer, those with a code. There `participantCode` can only name a record itself. */
export async function listRecords({ surveyCode, participantCode, joinCode = '' }: AnswerPlace): Promise<AnswerRecord[] | null | undefined> {
  const isOnList = participantCode && (await usesParticipants(surveyCode)).data?.useParticipantFlag !== false
  if (isOnList) return (await listParticipantAnswers(participantCode)).data
  const { data: page } = await listAnswersWithoutParticipant({ surveyCode, joinCode, startDate: '', endDate: '', pageNo: 1, pageSize: 20 })
  return page?.data
}

/**
 * What came of an entry whose answer got lost; to be called when its form opens, with the code of the record that goes on.
 * 'askUser': no request can tell, as the answers of a survey that anybody may answer come page by page.
 */
export const findEntered = <Sent extends object>(
  place: AnswerPlace,
  ticketOf: (sent: Sent) => SentTicket,
): 'askUser' | ListLookUp<Sent, AnswerRecord> =>
  place.participantCode || place.joinCode ? findRecorded(() => listRecords(place), ticketOf) : 'askUser'
