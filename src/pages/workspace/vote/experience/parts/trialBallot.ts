import type { BallotResult } from '@/common/api/pollBallot'
import { getStorage, setStorage } from '@/runtime'

const key = 'voteSelectInfo'

/** Stores the trial ballot for the page on which the user confirms the votes. The next trial ballot replaces this one. */
export const putTrialBallot = (ballot: BallotResult) => setStorage(key, JSON.stringify(ballot))

export function readTrialBallot(): Pick<BallotResult, 'title' | 'topicList'> | undefined {
  const text = getStorage<string>(key)
  return text ? JSON.parse(text) : undefined
}
