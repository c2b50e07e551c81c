/*
 * Holds one settings record for each meeting, for passing it on to a government platform. Each
 * record starts with syncing off and a single code for the whole meeting; `known` then overrides
 * this for two meetings, using their topic codes where it needs them.
 */
import type { SavedZfConfig } from '@/common/api/pollSettings'
import { collection } from '../../collection'
import { fail } from '../../service'
import { meetings } from './activities'
import { topicsOf } from './topics'

/** Settings for passing a meeting on to the government's platform. */
interface PlatformSettings extends SavedZfConfig {
  /** 1: the whole meeting has a single code. */
  type: number
}

const known: Record<string, (topicCodes: string[]) => Partial<PlatformSettings>> = {
  // The first topic has its own code and the others share an entry whose code is still empty. The
  // `!` relies on the meeting having at least one topic.
  VS1001: ([first, ...others]) => ({
    type: 2,
    syncSwitch: true,
    zfRegion: 'hangzhou',
    relateList: [
      { targetCodes: [first!], authCode: 'HZ-330105-20871' },
      { targetCodes: others, authCode: '' },
    ],
  }),
  VS1003: () => ({ syncSwitch: true, zfRegion: 'huzhou', relateList: [{ targetCodes: [], authCode: 'HU-330502-00417' }] }),
}

/**
 * The spread comes last so that known values win. `topicsOf` runs only for meetings in `known`,
 * because `?.` skips the arguments too when there is no function.
 */
export const platformSettings = collection<PlatformSettings>(() =>
  meetings.map(({ code }) => ({
    subjectCode: code,
    type: 1,
    syncSwitch: false,
    zfRegion: '',
    relateList: [],
    ...known[code]?.(topicsOf(code).map((topic) => topic.code)),
  })),
)

export const platformSettingsOf = (subjectCode: unknown) =>
  platformSettings.find((settings) => settings.subjectCode === subjectCode) ?? fail('活动不存在')
