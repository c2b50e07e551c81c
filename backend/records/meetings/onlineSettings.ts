import type { BallotTopic, VoteButton } from '@/common/api/pollBallot'
import type { RelatedQuestionnaire, SubjectOnlineConfig, TopicButtonConfig, TopicOnlineConfig } from '@/common/api/pollSettings'
import { collection } from '../../collection'
import { fail } from '../../service'
import { day } from '../../time'
import { communityById } from '../communities/communities'
import { contacts } from '../communities/communityRights'
import { questionnaires } from '../questionnaires/projects'
import { meetings } from './activities'
import { topicsOf } from './topics'

/** Settings for voting online in a meeting. */
export interface OnlineSettings extends Omit<SubjectOnlineConfig, 'relateWjs'> {
  subjectCode: string
  relateWjs: string[]
}

const known: Record<string, () => Partial<OnlineSettings>> = {
  S001: () => ({
    opinionCollectSwitch: true,
    opinionCollectConfig: {
      title: '意见征询',
      desc: '<p>您对<b>本次大会</b>有什么建议？</p><p>内容只供筹备组参考。</p>',
      required: true,
    },
    opinionCollectShowPage: [1, 2, 3],
    topicOnlineConfigs: withWarnings('S001'),
    relateWjs: ['WQ2001', 'WQ2002'],
  }),
  VS1201: () => ({ topicOnlineConfigs: withWarnings('VS1201') }),
  // The app doesn't know all of these settings, and one of the questionnaires has ended.
  VS1001: () => ({
    startDate: day(-18, '09:00'),
    endDate: '',
    ownerModifyNotices: contacts.slice(0, 2),
    relateWjs: ['WQ2001', 'WQ2006'],
    miniTheme: 'spring',
    remindBefore: { hours: 24, channels: ['sms'] },
  }),
  VS1105: () => ({
    signSwitch: false,
    opinionCollectSwitch: true,
    opinionCollectConfig: { title: '施工建议', desc: '', required: true },
    opinionCollectShowPage: [2, 3],
  }),
  // Switched on before the text was written.
  VS1002: () => ({ opinionCollectSwitch: true, opinionCollectConfig: null, opinionCollectShowPage: [1] }),
}

export const onlineSettings = collection<OnlineSettings>(() =>
  meetings.map(({ code, communityId, twcSwitch }) => ({
    subjectCode: code,
    communityId,
    communityName: communityById(communityId).name,
    displayOnWechatMini: true,
    startDate: '',
    endDate: '',
    showJoinNumSwitch: true,
    showVoteSwitch: false,
    ownerModifyNotices: [],
    twcSwitch,
    chainChannel: twcSwitch ? 2 : null,
    authType: [1],
    inputPhoneNumSwitch: true,
    phoneDayVoteTime: 3,
    wechatDayVoteTime: 3,
    ipDayVoteTime: 5,
    signSwitch: true,
    opinionCollectSwitch: false,
    relateWjs: [],
    topicOnlineConfigs: worded(code),
    ...known[code]?.(),
  })),
)

export const onlineSettingsOf = (subjectCode: unknown) =>
  onlineSettings.find((settings) => settings.subjectCode === subjectCode) ?? fail('活动不存在')

export const relatedQuestionnaires = ({ relateWjs }: Pick<OnlineSettings, 'relateWjs'>): RelatedQuestionnaire[] =>
  questionnaires.filter(({ projectKey }) => relateWjs.includes(projectKey)).map(({ projectKey, name }) => ({ projectKey, title: name }))

/** Returns the settings of each topic. Its buttons have the texts of the ordinary ballot, unless `changed` has others. */
function worded(subjectCode: string, changed: Record<string, Partial<TopicOnlineConfig>> = {}): TopicOnlineConfig[] {
  return topicsOf(subjectCode).map(({ code, title, buttonList, fastButtonList }) => {
    const buttons = new Map([...fastButtonList, ...buttonList].map((button) => [wordsOf(button), button.text]))
    return {
      code,
      title,
      notEnoughWarn: false,
      notEnoughWarnText: '',
      buttonList: [...buttons]
        .sort(([one], [other]) => one - other)
        .map(([type, text]): TopicButtonConfig => ({ type, text, canModifyTextFlag: type < 4 })),
      ...changed[code],
    }
  })
}

/**
 * Returns topic settings with warnings: topics 4 and 5 warn a voter who agrees to too few options. Topic 4 has its own text for the
 * warning.
 */
const withWarnings = (subjectCode: string) =>
  worded(subjectCode, {
    [`${subjectCode}-4`]: {
      notEnoughWarn: true,
      notEnoughWarnText: '您还未选满5位候选人，为了保证业主委员会顺利产生，我们建议您选满',
    },
    [`${subjectCode}-5`]: { notEnoughWarn: true },
  })

/** Returns the text type of a button, as a `TopicButtonConfig` numbers it. "Agree to all" has the text of "agree". */
const wordsOf = ({ type = 0, status }: VoteButton) => ({ 4: 4, 5: 5, 6: 1, 7: 2, 8: 3 })[type] ?? status

/** Returns the topic with the texts for voting online. */
export function wordedOnline(topic: BallotTopic, { topicOnlineConfigs }: OnlineSettings): BallotTopic {
  const buttons = topicOnlineConfigs?.find(({ code }) => code === topic.code)?.buttonList
  const worded = (button: VoteButton) => ({
    ...button,
    text: buttons?.find(({ type }) => type === wordsOf(button))?.text ?? button.text,
  })
  return {
    ...topic,
    fastButtonList: topic.fastButtonList?.map(worded),
    optionList: topic.optionList?.map((option) => ({ ...option, buttonList: option.buttonList?.map(worded) })),
  }
}
