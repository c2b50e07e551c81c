import { listAnswersWithoutParticipant, listParticipantAnswers } from '@/common/api/wjAnswers'
import { isSameCode } from '@/features/tickets/ticketForm'

interface Entered {
  surveyCode: string
  participantCode?: string
  /** Undefined: the server was to give one, so nobody can tell. */
  joinCode?: string
  status: number
}

/** For an entry whose answer got lost: tells whether its record is there. */
export function wasEntered({ surveyCode, participantCode, joinCode, status }: Entered): true | (() => Promise<boolean>) {
  if (!joinCode) return true
  const anybody = { surveyCode, joinCode, startDate: '', endDate: '', pageNo: 1, pageSize: 20 }
  return async () => {
    const records = participantCode
      ? (await listParticipantAnswers(participantCode)).data
      : (await listAnswersWithoutParticipant(anybody)).data?.data
    return (records ?? []).some((record) => isSameCode(record.joinCode, joinCode) && Number(record.status) === status)
  }
}
