import type { BallotResult } from '@/common/api/pollBallot'
import { getStorage, setStorage } from '@/runtime'

const key = 'voteSelectInfo'

/** Stores the trial ballot for the page that confirms it, as text. The next ballot replaces it. */
export const putTrialBallot = (ballot: BallotResult) => setStorage(key, JSON.stringify(ballot))

export function readTrialBallot(): Pick<BallotResult, 'title' | 'topicList'> | undefined {
  const text = getStorage<string>(key)
  return text ? JSON.parse(text) : undefined
}
