import type { SurveyDetail } from '@/common/api/wjSurvey'
import { toBooleanFlag } from '@/features/survey/answerResults'
import { voteChannels } from '@/features/meetings/voteChannels'
import { formatArea } from '@/features/tickets/formatArea'

/** Returns the persons in charge. */
export const contactsOf = ({ contactUserList, contactList }: SurveyDetail) =>
  (contactUserList ?? contactList ?? []).map((contact) => ({
    name: contact.name || contact.contactName || contact.realName || '',
    phone: contact.phone || contact.contactPhone || '',
  }))

/** Returns the channels by which residents can answer. Servers send them in one of four forms. */
export function channelsText({ answerChannelTextList, answerChannelList, publishChannels, answerChannelText }: SurveyDetail): string {
  const names: Partial<Record<string, string>> = voteChannels
  if (answerChannelTextList?.length) return answerChannelTextList.join('|')
  if (answerChannelList?.length) return answerChannelList.map((code) => names[code] ?? code).join('|')
  return publishChannels || answerChannelText || '暂无'
}

export const minuteOf = (time?: string) => time?.slice(0, 16) || '暂无'

/** Returns the label and the value of each line. Lines with an undefined value are hidden. */
export function linesOf(survey: SurveyDetail): [label: string, value: string | undefined][] {
  const hasParticipants = toBooleanFlag(survey.useParticipantFlag)
  const ofParticipants = (value: string) => (hasParticipants ? value : undefined)
  return [
    ['问卷类型', survey.typeText || '-'],
    ['归属小区', survey.communityName || '-'],
    ['参与范围', survey.scopeDescription || '-'],
    ['参与者类型', hasParticipants ? '关联参与者' : '自由填写'],
    ['合并规则', ofParticipants(survey.mergeTypeText || '-')],
    ['参与者总数', ofParticipants(`${survey.totalRights ?? '-'}`)],
    ['投票权总面积', ofParticipants(formatArea(survey.totalRightsArea))],
  ]
}
