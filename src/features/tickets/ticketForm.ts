import type { VoteChannel } from '@/common/api/pollBallot'

/** What staff record: somebody has joined, has answered, or has answered and isn't counted yet. */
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
  /** Whether the code is typed or given by the server. */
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

/** Tickets of votes and records of surveys are entered alike, but have words and rules of their own. */
export interface TicketKind {
  statusTexts: Record<TicketStatus, string>
  labels: { status: string; channel: string; codeMode: string }
  /** What the code is called. */
  code: string
  /** Why a code from the government's platform can't be typed. */
  platformCode: string
  /** Whoever chooses that platform gives up the code that was typed before. */
  platformTakesCode?: boolean
  /** Of several, one can be made the one that counts. */
  canCount?: boolean
  rules: Record<TicketStatus, NewTicketRules>
}

export const joinRules: NewTicketRules = { channels: [2, 3], codeMode: generated, codeModeOf: { 3: typed } }
export const waitRules: NewTicketRules = { channels: [2, 5], codeMode: typed, codeModeOf: { 2: typed, 5: generated } }

/** One that is there already keeps its code, and its channel to begin with. */
export function newTicketForm(
  { rules }: TicketKind,
  joinType: TicketStatus,
  ticket?: { voteType: VoteChannel; useThisVote?: boolean; joinCode?: string },
): TicketForm {
  if (!ticket) return { joinType, voteType: 2, autoVoteCode: rules[joinType].codeMode, basisFlag: false, joinCode: '' }
  const { voteType, useThisVote = false, joinCode = '' } = ticket
  return { joinType, voteType, autoVoteCode: typed, basisFlag: useThisVote, joinCode: String(joinCode) }
}

/** With `hasCode` the code was there before: it comes back with another channel. */
export function chooseChannel({ rules, platformTakesCode }: TicketKind, form: TicketForm, voteType: VoteChannel, hasCode = false): void {
  form.voteType = voteType
  if (platformTakesCode && voteType === fromPlatform && !hasCode) form.joinCode = ''
  form.autoVoteCode = rules[form.joinType].codeModeOf[voteType] ?? form.autoVoteCode
}

/** Answers what speaks against the choice. */
export function chooseCodeMode({ platformCode }: TicketKind, form: TicketForm, mode: CodeMode): string {
  const isRefused = mode === typed && form.voteType === fromPlatform
  form.autoVoteCode = isRefused ? generated : mode
  return isRefused ? platformCode : ''
}

export const isCodeTyped = ({ autoVoteCode }: TicketForm) => autoVoteCode === typed
export const isCodeMissing = (form: TicketForm) => isCodeTyped(form) && !codeToSend(form)
/** Empty: the server gives one. */
export const codeToSend = (form: TicketForm) => (isCodeTyped(form) ? form.joinCode.trim() : '')

/** Blanks and small letters of a typed code don't matter to the server, which may have numbers for codes. */
const readCode = (code = '') => String(code).trim().toUpperCase()
export const isSameCode = (one?: string, other?: string) => readCode(one) === readCode(other)
