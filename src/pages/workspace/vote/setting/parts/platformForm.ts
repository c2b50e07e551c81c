import type { SavedZfConfig, SubjectZfConfig, ZfRelateItem } from '@/common/api/pollSettings'

const regions: Record<string, string> = { hangzhou: '杭州', huzhou: '湖州' }

export const regionText = (region: string) => (region ? (regions[region] ?? '未知') : '')

/** One code for the whole meeting. */
export const hasOneCode = ({ type }: SubjectZfConfig) => type === 1

/** The settings as they are edited. The codes are told apart by their place, as not all have topics. */
export type PlatformForm = Omit<SubjectZfConfig, 'relateList'> & { relateList: (ZfRelateItem & { place: number })[] }

/** Where one code is to hold for the whole meeting, there is an entry for it. */
export function readPlatform({ type = 0, syncSwitch = false, zfRegion = '', relateList }: Partial<SubjectZfConfig>): PlatformForm {
  const codes = type === 1 && !relateList?.length ? [{ authCode: '' }] : (relateList ?? [])
  return { type, syncSwitch, zfRegion, relateList: codes.map((code, place) => ({ ...code, place })) }
}

export function whatPlatformLacks({ zfRegion, relateList }: SubjectZfConfig): string | undefined {
  if (!zfRegion) return '请先选择住建地区'
  if (relateList.some(({ authCode }) => !authCode)) return '请完善政府平台授权码'
}

export const platformToSave = (form: SubjectZfConfig, subjectCode: string): SavedZfConfig => ({
  subjectCode,
  zfRegion: form.zfRegion,
  syncSwitch: form.syncSwitch,
  relateList: form.relateList.map(({ authCode, topics }) => ({
    targetCodes: hasOneCode(form) ? [] : (topics ?? []).map(({ code }) => code),
    authCode,
  })),
})
