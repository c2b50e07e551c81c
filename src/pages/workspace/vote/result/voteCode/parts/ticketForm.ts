import type { VoteChannel } from '@/common/api/pollBallot'
import type { VoteCodeRecord } from '@/common/api/pollTickets'

/** What a ticket is recorded as: joined without a vote, voted, or voted and not yet counted. */
export type TicketStatus = 2 | 3 | 4
export const [joined, voted, waiting]: TicketStatus[] = [2, 3, 4]
export const statusTexts: Record<TicketStatus, string> = { 2: '参会票', 3: '已投票', 4: '已投待唱票' }

type CodeMode = 1 | 2
const [typed, generated]: CodeMode[] = [1, 2]
export const codeModes = [{ value: typed, text: '手动录入' }, { value: generated, text: '自动生成' }]

export interface TicketForm {
  joinType: TicketStatus
  voteType: VoteChannel
  /** Whether the vote code is typed or given by the server. */
  autoVoteCode: CodeMode
  /** The ticket is the one that counts. */
  basisFlag: boolean
  joinCode: string
}

interface NewTicketRules {
  channels: VoteChannel[]
  codeMode: CodeMode
  /** Channels whose choice changes the code mode. */
  codeModeOf: Partial<Record<VoteChannel, CodeMode>>
}

const rules: Record<TicketStatus, NewTicketRules> = {
  2: { channels: [2, 3], codeMode: generated, codeModeOf: { 3: typed } },
  3: { channels: [2, 3, 5], codeMode: generated, codeModeOf: { 2: typed, 3: typed, 5: generated } },
  4: { channels: [2, 5], codeMode: typed, codeModeOf: { 2: typed, 5: generated } },
}

export const channelsOf = ({ joinType }: TicketForm) => rules[joinType].channels

/** A ticket that is there already keeps its channel and its code. */
export function newTicketForm(joinType: TicketStatus, ticket?: Pick<VoteCodeRecord, 'voteType' | 'useThisVote' | 'joinCode'>): TicketForm {
  if (!ticket) return { joinType, voteType: 2, autoVoteCode: rules[joinType].codeMode, basisFlag: false, joinCode: '' }
  const { voteType, useThisVote, joinCode } = ticket
  return { joinType, voteType, autoVoteCode: typed, basisFlag: useThisVote, joinCode }
}

export function chooseChannel(form: TicketForm, voteType: VoteChannel): void {
  form.voteType = voteType
  form.autoVoteCode = rules[form.joinType].codeModeOf[voteType] ?? form.autoVoteCode
}

/** Answers what speaks against the choice. */
export function chooseCodeMode(form: TicketForm, mode: CodeMode): string {
  const isRefused = mode === typed && form.voteType === 5
  form.autoVoteCode = isRefused ? generated : mode
  return isRefused ? '政府平台仅支持自动生成投票码' : ''
}

export const isCodeTyped = ({ autoVoteCode }: TicketForm) => autoVoteCode === typed
export const isCodeMissing = (form: TicketForm) => isCodeTyped(form) && !form.joinCode
/** Empty: the server gives one. */
export const codeToSend = (form: TicketForm) => (isCodeTyped(form) ? form.joinCode : '')
