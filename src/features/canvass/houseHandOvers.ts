import type { BallotResult } from '@/common/api/pollBallot'
import type { VoteSubjectDetail } from '@/common/api/poll'
import type { VisitHouseQuery, VoterHouse } from '@/common/api/pollElectors'
import { same } from '@/common/utils/copy'
import { parseJson } from '@/common/utils/parseJson'
import { handBack, handOver } from '@/runtime'

/** Houses that the list had loaded, the tapped house, and the query of the last page. */
export const undecidedVoterListInfo = handOver<{
  data: VoterHouse[]
  currentIndex: number
  queryParams: VisitHouseQuery
  total: number
}>('undecidedVoterListInfo')

/** House at whose door the canvasser stands, for the pages of the visit. */
export const voterBaseInfo = handOver<Partial<VoterHouse>>('voterBaseInfo')

/** House whose visits are listed. `ownerUpdateBaseInfo`: house whose owner data is to be changed. */
export const offlineVoteVisitRecordDetail = handOver<VoterHouse>('offlineVoteVisitRecordDetail')
export const ownerUpdateBaseInfo = handOver<VoterHouse>('ownerUpdateBaseInfo')

/** A ballot that was filled in at the door. */
export interface DoorBallot extends BallotResult {
  /** The voter gets the join code by SMS. */
  isSendSms: boolean
  /** The ballot counts even if the house has voted before. */
  basisFlag: boolean
}

/** Latest ballot from a door, for the pages that confirm and print it. */
export const offlineVoteSelectInfo = handOver<DoorBallot>('offlineVoteSelectInfo')

/**
 * Empties `voteResults` of a ballot that was cast: the ballot can still be read and printed, but never be cast again. If a newer
 * ballot has replaced this ballot meanwhile, nothing changes.
 */
export const noteCast = (ballot: DoorBallot): void =>
  offlineVoteSelectInfo.amend((last) => (same(last, ballot) ? { ...ballot, voteResults: [] } : last))

/** Changed data of the house, returned to the visit form from which the owner change was opened. */
export const offlineUpdateOwnerChangedInfo = handBack<Partial<VoterHouse>>('offlineUpdateOwnerChangedInfo')

/** Activity that the canvass serves, as JSON text. */
const currentVoteInfo = handOver<string>('currentVoteInfo')

export const keepCurrentVoteInfo = (subject: Partial<VoteSubjectDetail>) => currentVoteInfo.put(JSON.stringify(subject))
export const readCurrentVoteInfo = () => parseJson(currentVoteInfo.read() ?? '') as Partial<VoteSubjectDetail> | undefined
