import type { SavedZfConfig, SubjectZfConfig, ZfRelateItem } from '@/common/api/pollSettings'

const regions: Record<string, string> = { hangzhou: '杭州', huzhou: '湖州' }

export const regionText = (region: string) => (region ? (regions[region] ?? '未知') : '')

/** Tells whether one code applies to the whole meeting. */
export const hasOneCode = ({ type }: SubjectZfConfig) => type === 1

/** Settings in the form. Codes are identified by their position, because some have no topics. */
type PlatformForm = Omit<SubjectZfConfig, 'relateList'> & { relateList: (ZfRelateItem & { place: number })[] }

/** Turns the server's settings into the form. If one code applies to the whole meeting, there is always an entry for this code. */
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
