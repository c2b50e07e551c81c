import type { SavedZfConfig, SubjectZfConfig } from '@/common/api/pollSettings'

const regions: Record<string, string> = { hangzhou: '杭州', huzhou: '湖州' }

export const regionText = (region: string) => (region ? regions[region] ?? '未知' : '')

/** One code for the whole meeting. */
export const hasOneCode = ({ type }: SubjectZfConfig) => type === 1

/** Where one code is to hold for the whole meeting, there is an entry for it. */
export function readPlatform({ type = 0, syncSwitch = false, zfRegion = '', relateList }: Partial<SubjectZfConfig>): SubjectZfConfig {
  const codes = relateList ?? []
  return { type, syncSwitch, zfRegion, relateList: type === 1 && !codes.length ? [{ authCode: '' }] : codes }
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
