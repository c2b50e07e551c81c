import type { BallotResult } from '@/common/api/pollBallot'
import type { VoteSubjectDetail } from '@/common/api/poll'
import type { VisitHouseQuery, VoterHouse } from '@/common/api/pollElectors'
import { parseJson } from '@/common/utils/parseJson'
import { same } from '@/mixins/saving/copy'
import { handBack, handOver } from '@/runtime'

/** The houses that the list had loaded, the one that was tapped, and how the last page was asked for. */
export const undecidedVoterListInfo = handOver<{
  data: VoterHouse[]
  currentIndex: number
  queryParams: VisitHouseQuery
  total: number
}>('undecidedVoterListInfo')

/** The house at whose door the operator stands; every page of the visit reads it. */
export const voterBaseInfo = handOver<Partial<VoterHouse>>('voterBaseInfo')

/** The house whose visits are listed, and the one whose owner is to be changed. */
export const offlineVoteVisitRecordDetail = handOver<VoterHouse>('offlineVoteVisitRecordDetail')
export const ownerUpdateBaseInfo = handOver<VoterHouse>('ownerUpdateBaseInfo')

/** A ballot that was filled in at the door. */
export interface DoorBallot extends BallotResult {
  /** The voter gets the vote code by SMS. */
  isSendSms: boolean
  /** It counts even if the house has voted before. */
  basisFlag: boolean
}

/** For the pages that confirm and print it; the next one takes its place. */
export const offlineVoteSelectInfo = handOver<DoorBallot>('offlineVoteSelectInfo')

/** It can still be read and printed, and never be cast again. Another one may have taken its place meanwhile. */
export const noteCast = (ballot: DoorBallot): void =>
  offlineVoteSelectInfo.amend((last) => (same(last, ballot) ? { ...ballot, voteResults: [] } : last))

/** What an owner change has made of the house, for the visit form that asked for it. */
export const offlineUpdateOwnerChangedInfo = handBack<Partial<VoterHouse>>('offlineUpdateOwnerChangedInfo')

/** The activity that the canvass serves, as JSON text. */
const currentVoteInfo = handOver<string>('currentVoteInfo')

export const keepCurrentVoteInfo = (subject: Partial<VoteSubjectDetail>) => currentVoteInfo.put(JSON.stringify(subject))
export const readCurrentVoteInfo = () => parseJson(currentVoteInfo.read() ?? '') as Partial<VoteSubjectDetail> | undefined
