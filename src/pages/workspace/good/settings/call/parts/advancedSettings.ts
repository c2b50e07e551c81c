import type { AdvancedCallConfig, CallChannelProvider, CallLimits } from '@/common/api/channelSettings'
import type { OutboundNumberGroup } from '@/common/api/cs'
import type { SmsTemplate } from '@/common/api/sms'
import { alike } from '@/common/utils/copy'
import type { MergeRules } from '@/mixins/saving/mergeLoaded'
import { storedValues } from '@/features/orders/storedValues'

type Id = number | string

export const blankSettings = (): AdvancedCallConfig => ({
  callChannels: [],
  phones: [],
  syncSubjectButton: 1,
  votedAutoPushSms: false,
  smsTemplateCodes: [],
  projectCalledCount: null,
  projectVoterCount: null,
  dayCalledCount: null,
  dayVoterCount: null,
})

/** Merge rules: several users may edit the settings, even the numbers of the same channel. */
export const settingRules: MergeRules<AdvancedCallConfig> = {
  callChannels: String,
  smsTemplateCodes: String,
  phones: { keyOf: ({ provider }) => String(provider), fields: { phones: String }, madeOf: 'phones' },
}

/** Turns the server's settings into the form. If no channel is stored, all channels are chosen. */
export function readSettings(stored: Partial<AdvancedCallConfig>, channels: CallChannelProvider[]): AdvancedCallConfig {
  const settings = storedValues(blankSettings(), stored)
  const offered = channels.map(({ value }) => value)
  const inUse = settings.callChannels.map((code) => offered.find((value) => alike(value, code)) ?? code)
  return { ...settings, callChannels: inUse.length ? inUse : offered }
}

type NumbersInUse = AdvancedCallConfig['phones']

export const numbersOf = (inUse: NumbersInUse, channel: Id): string[] =>
  ([] as string[]).concat(...inUse.filter(({ provider }) => alike(provider, channel)).map(({ phones }) => phones.map(String)))

export const withNumbersOf = (inUse: NumbersInUse, channel: Id, phones: string[]): NumbersInUse => [
  ...inUse.filter(({ provider }) => !alike(provider, channel)),
  ...(phones.length ? [{ provider: channel, phones }] : []),
]

/** Removes numbers that are no longer offered. If no offered numbers are known, all chosen numbers stay. */
function numbersToSave(inUse: NumbersInUse, offered: OutboundNumberGroup[]): NumbersInUse {
  if (!offered.length) return inUse
  return offered
    .map(({ provider, phoneNums }) => {
      const chosen = numbersOf(inUse, provider)
      return { provider, phones: (phoneNums ?? []).map(({ phoneNum }) => phoneNum).filter((number) => chosen.includes(String(number))) }
    })
    .filter(({ phones }) => phones.length)
}

export const templatesInUse = (codes: AdvancedCallConfig['smsTemplateCodes'], offered: SmsTemplate[]) =>
  offered.filter(({ templateId }) => codes.some((code) => alike(code, templateId)))

/** Returns the data to save. As long as the offered templates haven't loaded (`templates` is undefined), all chosen templates stay. */
export const settingsToSave = (
  settings: AdvancedCallConfig,
  numbers: OutboundNumberGroup[],
  templates?: SmsTemplate[],
): AdvancedCallConfig => ({
  ...settings,
  phones: numbersToSave(settings.phones, numbers),
  smsTemplateCodes: templates
    ? templatesInUse(settings.smsTemplateCodes, templates).map(({ templateId }) => templateId)
    : settings.smsTemplateCodes,
})

/** Limits in the order in which they are checked. */
const limits: [field: keyof CallLimits, span: string][] = [
  ['projectVoterCount', '任务'],
  ['projectCalledCount', '任务'],
  ['dayVoterCount', '每日'],
  ['dayCalledCount', '每日'],
]

/** Returns the message for the first wrong limit, or undefined. */
export function wrongLimit(settings: CallLimits): string | undefined {
  const wrong = limits.find(([field]) => settings[field] !== null && settings[field] < 1)
  return wrong && `${wrong[1]}拨打次数限制须为大于0的整数`
}
