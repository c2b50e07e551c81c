import { statusColours, type StatusTable } from '@/features/money/statusLook'

/** Codes for owners' meetings, surveys and assessments. */
const COMMUNITY_REIMBURSE_CATEGORIES = ['1000', '1001', '1002']

/** Tells whether the costs belong to an activity of a community. All other costs belong to a step of a settlement project. */
export const isCommunityForm = (category: unknown): boolean => COMMUNITY_REIMBURSE_CATEGORIES.includes(String(category))

/** Colours for the states of a claim. The texts come from the server. */
export const claimStates: StatusTable = {
  1: { dot: statusColours.waiting },
  3: { dot: statusColours.passed },
  4: { dot: statusColours.refused },
  5: { dot: 'rgba(0, 0, 0, .45)' },
}
