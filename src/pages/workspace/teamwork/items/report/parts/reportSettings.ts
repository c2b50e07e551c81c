import type { ProjectReportConfig, ReportConfigChange, ReportedMeeting, ReportedMember, ReportSwitch } from '@/common/api/projectReports'
import { alike } from '@/common/utils/copy'
import type { ListRule, MergeRules } from '@/mixins/saving/mergeLoaded'

/** Sections of the report, in the order in which they are sent. */
export const sections = [
  { type: 1, key: 'projectProcess' },
  { type: 2, key: 'workLog' },
  { type: 3, key: 'communityInfo' },
  { type: 4, key: 'ownerMeeting' },
  { type: 5, key: 'serviceTeam' },
] as const
type SectionKey = (typeof sections)[number]['key']

/** Switches for the parts of one meeting or one member. Parts without a switch use their default. */
export interface ReportTarget {
  targetCode: string
  parts: ReportSwitch[]
}

export interface ReportSettings {
  reportEnabled: boolean
  /** Phone numbers of the readers, joined by ",". */
  manualReportTo: string
  switchConfig: Record<SectionKey, boolean>
  ownerMeetingConfig: ReportTarget[]
  serviceTeamConfig: ReportTarget[]
}

const allOff = (): ReportSettings['switchConfig'] => ({
  projectProcess: false,
  workLog: false,
  communityInfo: false,
  ownerMeeting: false,
  serviceTeam: false,
})

export const newSettings = (): ReportSettings => ({
  reportEnabled: false,
  manualReportTo: '',
  switchConfig: allOff(),
  ownerMeetingConfig: [],
  serviceTeamConfig: [],
})

/** Turns the server's settings into fields of the form. Without `switchList`, the form keeps the switches of the sections. */
export function readSettings({ showFlag, showTargetPhone, switchList }: ProjectReportConfig): Partial<ReportSettings> {
  const settings: Partial<ReportSettings> = { reportEnabled: showFlag ?? false, manualReportTo: showTargetPhone ?? '' }
  if (!Array.isArray(switchList)) return settings
  settings.switchConfig = allOff()
  for (const { type, status, switchList: targets } of switchList) {
    const section = sections.find((one) => one.type === type)
    if (!section) continue
    settings.switchConfig[section.key] = status
    if (section.key !== 'ownerMeeting' && section.key !== 'serviceTeam') continue
    settings[`${section.key}Config`] = (targets ?? []).map(({ targetCode, childSwitchList }) => ({
      targetCode,
      parts: childSwitchList ?? [],
    }))
  }
  return settings
}

/** Part of a meeting or a member in the report. `isShown` is the default. */
interface Part {
  type: number
  label: string
  isShown: boolean
}

export const phoneNumbersPart = 45
export const meetingParts: Part[] = [
  { type: 41, label: '活动详情', isShown: true },
  { type: 42, label: '表决进度', isShown: true },
  { type: 43, label: '活动安排', isShown: true },
  { type: 44, label: '表决内容', isShown: true },
  { type: phoneNumbersPart, label: '外呼号码', isShown: false },
]
export const memberPhonePart = 51
const memberParts: Part[] = [{ type: memberPhonePart, label: '电话', isShown: false }]

export const isShown = (targets: ReportTarget[], code: string, type: number): boolean =>
  targets.find(({ targetCode }) => alike(targetCode, code))?.parts.find((part) => part.type === type)?.status ??
  [...meetingParts, ...memberParts].some((part) => part.type === type && part.isShown)

export function showPart(targets: ReportTarget[], code: string, type: number, status: boolean): ReportTarget[] {
  const target = targets.find(({ targetCode }) => alike(targetCode, code)) ?? { targetCode: code, parts: [] }
  const changed = { ...target, parts: [...target.parts.filter((part) => part.type !== type), { type, status }] }
  return [...targets.filter((other) => other !== target), changed]
}

/** Merge rules: switches that this user hasn't changed take the state that a colleague has set. */
const targetRule: ListRule<ReportTarget> = { keyOf: ({ targetCode }) => targetCode, fields: { parts: ({ type }) => type } }
export const settingRules: MergeRules<ReportSettings> = {
  manualReportTo: ',',
  switchConfig: 'fields',
  ownerMeetingConfig: targetRule,
  serviceTeamConfig: targetRule,
}

/** Returns the switches to send. If the meetings or members haven't loaded, their stored switches are sent back. */
const toSend = (targets: ReportTarget[], codes: string[] | undefined, parts: Part[]) =>
  codes?.map((targetCode) => ({
    targetCode,
    switchList: parts.map(({ type }) => ({ type, status: isShown(targets, targetCode, type) })),
  })) ?? targets.map(({ targetCode, parts: switchList }) => ({ targetCode, switchList }))

/** Returns the settings to send. `meetings` and `members` are undefined until they have loaded. */
export function settingsToSend(
  projectCode: string,
  settings: ReportSettings,
  meetings?: ReportedMeeting[],
  members?: ReportedMember[],
): ReportConfigChange {
  const { reportEnabled, manualReportTo, switchConfig, ownerMeetingConfig, serviceTeamConfig } = settings
  const targets: Partial<Record<SectionKey, ReturnType<typeof toSend>>> = {
    ownerMeeting: toSend(
      ownerMeetingConfig,
      meetings?.map(({ subjectCode }) => subjectCode),
      meetingParts,
    ),
    serviceTeam: toSend(
      serviceTeamConfig,
      members?.map(({ code }) => code),
      memberParts,
    ),
  }
  return {
    projectCode,
    showFlag: reportEnabled,
    showTargetPhone: manualReportTo,
    switchList: sections.map(({ type, key }) => ({
      type,
      status: switchConfig[key],
      childSwitchList: targets[key] || undefined,
    })),
  }
}
