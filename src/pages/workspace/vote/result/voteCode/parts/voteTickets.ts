import { generated, joinRules, type TicketKind, typed, waitRules } from '@/features/tickets/ticketForm'

/** Rules for entering the tickets of a vote. */
export const voteTickets: TicketKind = {
  statusTexts: { 2: '参会票', 3: '已投票', 4: '已投待唱票' },
  labels: { status: '表决票状态：', channel: '投票方式：', codeMode: '投票码录入：' },
  code: '投票码',
  platformCode: '政府平台仅支持自动生成投票码',
  canCount: true,
  rules: { 2: joinRules, 3: { channels: [2, 3, 5], codeMode: generated, codeModeOf: { 2: typed, 3: typed, 5: generated } }, 4: waitRules },
}
