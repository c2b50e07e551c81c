/*
 * Handles ballots that staff enter for an elector. The ballot is checked first, then stored by
 * `castVote`, which also updates the meeting's counts, and only then are the contact and the
 * optional text message added.
 */
import type { VoteResults } from '@/common/api/pollTickets'
import { fail } from '../../service'
import { sendVoteCode } from '../account/sms'
import type { User } from '../account/users'
import { ownerPhones } from '../communities/households'
import { topicsOf } from '../meetings/topics'
import type { Elector } from './electors'
import type { TicketPlan } from './tickets'
import { addVisit } from './visits'
import { castVote } from './votes'

/**
 * A ballot may leave out topics, but a single unknown topic code rejects it.
 */
export function checkBallot({ subjectCode }: Elector, results: VoteResults | undefined): void {
  if (!results?.length) fail('表决内容为空，请重新填写表决票')
  const known = topicsOf(subjectCode).map(({ code }) => code)
  if (results.some(({ code }) => !known.includes(code))) fail('表决票与本次活动的议题不符')
}

/** Records a ballot that staff have taken from an elector, and the contact: a visit at the door, a call, or an entry in the office. */
export function takeVote(elector: Elector, user: User, vote: TicketPlan & { joinCode: string }, smsAdvice = false): string {
  checkBallot(elector, vote.ballot)
  // Take the code from the stored ticket, not from `vote`: if the given code is empty, `castVote`
  // draws a free one.
  const { joinCode, voteType, voiceUrl } = castVote(elector, vote)
  const [phone = ''] = ownerPhones(elector.household).split('/')
  // Vote type 3 becomes a call with result 316, type 2 a visit at the door, and other types an
  // office entry.
  if (voteType === 3) addVisit(elector, user, { visitType: 1, result: 316, joinCode, calledPhone: phone, voiceUrl })
  else addVisit(elector, user, { visitType: voteType === 2 ? 3 : 6, result: 100, joinCode })
  if (smsAdvice && phone) sendVoteCode(phone, joinCode)
  return joinCode
}
