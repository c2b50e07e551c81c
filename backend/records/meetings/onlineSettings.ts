import type { SubjectOnlineConfig } from '@/common/api/pollSettings'
import { collection } from '../../collection'
import { fail } from '../../service'
import { communityById } from '../communities/communities'
import { meetings } from './activities'

/** How a meeting is voted on online. */
export interface OnlineSettings extends SubjectOnlineConfig {
  subjectCode: string
}

const known: Record<string, Partial<OnlineSettings>> = {
  S001: {
    opinionCollectSwitch: true,
    opinionCollectConfig: {
      title: '意见征询',
      desc: '<p>您对<b>本次大会</b>有什么建议？</p><p>内容只供筹备组参考。</p>',
      required: true,
    },
    opinionCollectShowPage: [1, 2, 3],
    topicOnlineConfigs: [
      {
        code: 'S001-4',
        notEnoughWarn: true,
        notEnoughWarnText: '您还未选满5位候选人，为了保证业主委员会顺利产生，我们建议您选满',
      },
      { code: 'S001-5', notEnoughWarn: true },
    ],
    relateWjs: [{ title: '物业服务满意度调查' }, { title: '小区停车需求调查' }],
  },
  VS1105: {
    signSwitch: false,
    opinionCollectSwitch: true,
    opinionCollectConfig: { title: '施工建议', desc: '', required: true },
    opinionCollectShowPage: [2, 3],
  },
  // Switched on before anybody had worded it.
  VS1002: { opinionCollectSwitch: true, opinionCollectConfig: null, opinionCollectShowPage: [1] },
}

export const onlineSettings = collection<OnlineSettings>(() =>
  meetings.map(({ code, communityId }) => ({
    ...{ subjectCode: code, communityId, communityName: communityById(communityId).name },
    ...{ signSwitch: true, opinionCollectSwitch: false, topicOnlineConfigs: [], relateWjs: [] },
    ...known[code],
  })),
)

export const onlineSettingsOf = (subjectCode: unknown) =>
  onlineSettings.find((settings) => settings.subjectCode === subjectCode) ?? fail('活动不存在')
