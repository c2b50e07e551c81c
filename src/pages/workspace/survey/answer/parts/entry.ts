import type { VoteChannel } from '@/common/api/pollBallot'
import type { FileText } from '@/features/survey/answerResults'
import { generated, newTicketForm, type TicketForm, type TicketStatus, voted } from '@/features/tickets/ticketForm'
import type { PageQuery } from '@/runtime'
import { answerTickets } from '../../parts/answerTickets'

const atTheDoor = 2
const fromPlatform = 5

/**
 * Returns the form for new answers. If they complete an existing record, the record keeps its channel and its code. If the channel is
 * the government's platform, the record gets a new code instead.
 */
export function entryFor({ joinType, modifyMode, modifyVoteType, modifyJoinCode = '' }: PageQuery): TicketForm {
  const status = (Number(joinType) || voted) as TicketStatus
  if (modifyMode !== '1') return newTicketForm(answerTickets, status)
  const voteType = (Number(modifyVoteType) || atTheDoor) as VoteChannel
  const form = newTicketForm(answerTickets, status, { voteType, joinCode: modifyJoinCode })
  return voteType === fromPlatform ? { ...form, autoVoteCode: generated, joinCode: '' } : form
}

/** Returns the text that stands for a file in answers entered by staff. Unlike in answers from the door, the text has no file type. */
export const fileText: FileText = ({ url, fileName, name }) => JSON.stringify({ fileName: fileName || name || '未命名文件', url })
