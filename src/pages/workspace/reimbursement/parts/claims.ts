import { statusColours, type StatusTable } from '@/features/money/statusLook'

/** Owners' meetings, surveys and assessments. */
const COMMUNITY_REIMBURSE_CATEGORIES = ['1000', '1001', '1002']

/** Such costs belong to an activity of a community, all others to a step of a settlement project. */
export const isCommunityForm = (category: unknown): boolean => COMMUNITY_REIMBURSE_CATEGORIES.includes(String(category))

/** Where a claim stands; the words are the server's. */
export const claimStates: StatusTable = {
  1: { dot: statusColours.waiting },
  3: { dot: statusColours.passed },
  4: { dot: statusColours.refused },
  5: { dot: 'rgba(0, 0, 0, .45)' },
}
