import { parseJson } from '@/common/utils/parseJson'
import { getStorage, setStorage } from '@/runtime'

/** Channels of a ballot that staff fill in, in the order of the tabs. */
export const panelChannels = [
  { channel: 1, text: '线下', sentAs: 2 },
  { channel: 2, text: '电话', sentAs: 3 },
  { channel: 3, text: '业主卡', sentAs: 5 },
] as const
export type PanelChannel = (typeof panelChannels)[number]['channel']

/** Sources of a vote code. */
export const TYPED = 0
export const GENERATED = 1
export type CodeWay = typeof TYPED | typeof GENERATED

/** Settings that the user chose last for a ballot of a vote. The next ballot of the vote begins with them. */
export interface VotePanelSetting {
  /** The owner gets the vote code by SMS. */
  isSendSms: boolean
  voteCodeGetType: CodeWay
  voteChannel: PanelChannel
}

export interface OfferedSettings {
  subjectCode: string
  subjectInsId: number | string
  channel: PanelChannel[]
  /** Possible sources of the vote code: 1 typed, 2 generated. */
  autoCode: (1 | 2)[]
  defaultSendSms?: boolean
}

const settingKey = (subjectInsId: number | string) => `votePanelDefaultSetting_${subjectInsId}`

export function readPanelSetting({
  subjectCode,
  subjectInsId,
  channel,
  autoCode,
  defaultSendSms = false,
}: OfferedSettings): VotePanelSetting {
  const stored = getStorage<VotePanelSetting>(settingKey(subjectInsId)) || undefined
  const setting = stored ?? { isSendSms: defaultSendSms, voteCodeGetType: TYPED, voteChannel: channel[0] }
  return {
    isSendSms: smsChoices().find(({ code }) => code === subjectCode)?.checked ?? setting.isSendSms,
    voteCodeGetType: autoCode.length > 1 ? setting.voteCodeGetType : autoCode[0] === 2 ? GENERATED : TYPED,
    // The stored channel may not be offered here: pages with other channels use the same key.
    voteChannel: channel.includes(setting.voteChannel) ? setting.voteChannel : channel[0],
  }
}

export const keepPanelSetting = (subjectInsId: number | string, setting: VotePanelSetting) => setStorage(settingKey(subjectInsId), setting)

interface SmsChoice {
  /** Code of the meeting. */
  code: string
  checked: boolean
}

const smsKey = 'offline-vote-sendsms-status'

function smsChoices(): SmsChoice[] {
  const choices = parseJson(getStorage<string>(smsKey))
  return Array.isArray(choices) ? choices : []
}

export const keepSmsChoice = (code: string, checked: boolean) =>
  setStorage(smsKey, JSON.stringify([...smsChoices().filter((choice) => choice.code !== code), { code, checked }]))
