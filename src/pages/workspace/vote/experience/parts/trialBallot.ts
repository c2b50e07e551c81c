import type { BallotResult } from '@/common/api/pollBallot'
import { getStorage, setStorage } from '@/runtime'

const key = 'voteSelectInfo'

/** The ballot that is being tried out, kept as text for the page that confirms it. The next one takes its place. */
export const putTrialBallot = (ballot: BallotResult) => setStorage(key, JSON.stringify(ballot))

export function readTrialBallot(): Pick<BallotResult, 'title' | 'topicList'> | undefined {
  const text = getStorage<string>(key)
  return text ? JSON.parse(text) : undefined
}
