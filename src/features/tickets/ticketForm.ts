import type { VoteChannel } from '@/common/api/pollBallot'

/** Status of a ticket that staff record: 2 joined, 3 answered, 4 answered, but not counted yet. */
export type TicketStatus = 2 | 3 | 4
export const [joined, voted, waiting]: TicketStatus[] = [2, 3, 4]

type CodeMode = 1 | 2
export const [typed, generated]: CodeMode[] = [1, 2]
export const codeModes = [
  { value: typed, text: '手动录入' },
  { value: generated, text: '自动生成' },
]
const fromPlatform: VoteChannel = 5

export interface TicketForm {
  joinType: TicketStatus
  voteType: VoteChannel
  /** Source of the code: typed by the user, or assigned by the server. */
  autoVoteCode: CodeMode
  /** The ticket is the one that counts. */
  basisFlag: boolean
  joinCode: string
}

interface NewTicketRules {
  channels: VoteChannel[]
  codeMode: CodeMode
  /** Source of the code after the choice of a channel; channels that are left out don't change the source. */
  codeModeOf: Partial<Record<VoteChannel, CodeMode>>
}

/** Texts and rules of one kind of ticket. Tickets of votes and records of surveys are entered alike, but differ in these. */
export interface TicketKind {
  statusTexts: Record<TicketStatus, string>
  labels: { status: string; channel: string; codeMode: string }
  /** Name of the code, such as "投票码". */
  code: string
  /** Message if the user wants to type the code although the channel is the government's platform. */
  platformCode: string
  /** Removes the typed code when the user chooses the government's platform. */
  platformTakesCode?: boolean
  /** The user can choose which of several tickets counts. */
  canCount?: boolean
  rules: Record<TicketStatus, NewTicketRules>
}

export const joinRules: NewTicketRules = { channels: [2, 3], codeMode: generated, codeModeOf: { 3: typed } }
export const waitRules: NewTicketRules = { channels: [2, 5], codeMode: typed, codeModeOf: { 2: typed, 5: generated } }

/** Returns the form for a ticket. An existing ticket keeps its code and, at first, its channel. */
export function newTicketForm(
  { rules }: TicketKind,
  joinType: TicketStatus,
  ticket?: { voteType: VoteChannel; useThisVote?: boolean; joinCode?: string },
): TicketForm {
  if (!ticket) return { joinType, voteType: 2, autoVoteCode: rules[joinType].codeMode, basisFlag: false, joinCode: '' }
  const { voteType, useThisVote = false, joinCode = '' } = ticket
  return { joinType, voteType, autoVoteCode: typed, basisFlag: useThisVote, joinCode: String(joinCode) }
}

/**
 * Chooses the channel of a ticket. `hasCode`: the ticket had its code before. The form then keeps this code, even while the code is
 * unused because the user has chosen the government's platform.
 */
export function chooseChannel({ rules, platformTakesCode }: TicketKind, form: TicketForm, voteType: VoteChannel, hasCode = false): void {
  form.voteType = voteType
  if (platformTakesCode && voteType === fromPlatform && !hasCode) form.joinCode = ''
  form.autoVoteCode = rules[form.joinType].codeModeOf[voteType] ?? form.autoVoteCode
}

/** Chooses the source of the code. Returns the reason if the choice is refused. */
export function chooseCodeMode({ platformCode }: TicketKind, form: TicketForm, mode: CodeMode): string {
  const isRefused = mode === typed && form.voteType === fromPlatform
  form.autoVoteCode = isRefused ? generated : mode
  return isRefused ? platformCode : ''
}

export const isCodeTyped = ({ autoVoteCode }: TicketForm) => autoVoteCode === typed
export const isCodeMissing = (form: TicketForm) => isCodeTyped(form) && !codeToSend(form)
/** Returns the code to send; empty: the server assigns one. */
export const codeToSend = (form: TicketForm) => (isCodeTyped(form) ? form.joinCode.trim() : '')

/**
 * Returns a code in the form in which codes are compared: the server ignores blanks around a code, and upper or lower case, and may
 * send codes as numbers.
 */
const readCode = (code = '') => String(code).trim().toUpperCase()
export const isSameCode = (one?: string, other?: string) => readCode(one) === readCode(other)
