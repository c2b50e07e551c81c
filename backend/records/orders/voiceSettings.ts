/*
 * Provides sample call settings for two orders, each built by `voice` from shared defaults and the
 * order's own values.
 */
import type { AdvancedCallConfig } from '@/common/api/channelSettings'
import { collection } from '../../collection'
import { smsTemplates } from '../messages/smsTemplates'

/** Settings for calling owners for a service order. */
interface VoiceSettings extends AdvancedCallConfig {
  goodsCode: string
}

/** Call settings by order. Orders without an entry have no settings yet. */
export const voiceSettings = collection<VoiceSettings>(() => [
  voice('GO2001', {
    callChannels: ['2'],
    phones: [{ provider: '2', phones: ['057188003031'] }],
    syncSubjectButton: 2,
    votedAutoPushSms: true,
    dayCalledCount: 2,
    smsTemplateCodes: smsTemplates.slice(0, 2).map(({ templateId }) => String(templateId)),
  }),
  voice('GO2002', { projectCalledCount: 6 }),
])

function voice(goodsCode: string, given: Partial<AdvancedCallConfig>): VoiceSettings {
  // `given` is spread last and replaces whole fields, lists included. GO2002 thus gets a
  // `projectCalledCount` of 6 instead of 10 but keeps the `dayCalledCount` of 3.
  return {
    goodsCode,
    callChannels: [],
    phones: [],
    syncSubjectButton: 1,
    votedAutoPushSms: false,
    smsTemplateCodes: [],
    projectCalledCount: 10,
    projectVoterCount: 8,
    dayCalledCount: 3,
    dayVoterCount: 4,
    ...given,
  }
}
