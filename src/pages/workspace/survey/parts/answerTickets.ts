import { generated, joinRules, type TicketKind, waitRules } from '@/features/tickets/ticketForm'

const platform = { platformCode: '政府平台仅支持自动生成参与码', platformTakesCode: true }

/** Texts and rules for recording a participation without its answers. */
export const joinTickets: TicketKind = {
  statusTexts: { 2: '参会票', 3: '已填写', 4: '已投待唱票' },
  labels: { status: '问卷状态：', channel: '填写方式：', codeMode: '参与码录入：' },
  code: '参与码',
  ...platform,
  rules: { 2: joinRules, 3: joinRules, 4: waitRules },
}

const anyChannel: TicketKind['rules'][2] = { channels: [2, 3, 5], codeMode: generated, codeModeOf: { 5: generated } }

/** Texts and rules for entering the answers of a participant. */
export const answerTickets: TicketKind = {
  statusTexts: { 2: '已投票', 3: '已投票', 4: '已投待唱票' },
  labels: { status: '表决票状态：', channel: '投票方式：', codeMode: '投票码录入：' },
  code: '投票码',
  ...platform,
  rules: { 2: { ...anyChannel, channels: [2, 3] }, 3: anyChannel, 4: anyChannel },
}
