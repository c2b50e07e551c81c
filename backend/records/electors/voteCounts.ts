import type { ResultChannel, ResultKind } from '@/common/api/pollResults'
import { meetingByCode } from '../meetings/activities'
import { cents } from '../meetings/rates'
import { topicsOf } from '../meetings/topics'
import type { Elector } from './electors'
import type { Ticket } from './tickets'

/** Returns the only vote of an elector that counts: the chosen vote, or else the first. */
function voteThatCounts(own: Ticket[]): Ticket | undefined {
  const votes = own.filter(({ status }) => status > 2)
  return votes.find(({ useThisVote }) => useThisVote) ?? votes[0]
}

/** Returns the join status of an elector: 1 not joined, 2 joined without a vote, 3 voted, 4 voted and not yet counted. */
export const joinStatusOf = (own: Ticket[]) => voteThatCounts(own)?.status ?? (own.length ? 2 : 1)

const channels: ResultChannel[] = ['online', 'offline', 'voice', 'sms', 'yzk']

/** Adds an elector to the counts of the meeting, according to the elector's tickets. With `sign` -1, subtracts the elector. */
export function countVote({ subjectCode, area: ownArea }: Elector, own: Ticket[], sign: 1 | -1): void {
  const status = joinStatusOf(own)
  if (status === 1) return
  const area = ownArea * sign
  const addTo = (share: { rights: number; area: number }) => {
    share.rights += sign
    share.area = cents(share.area + area)
  }
  for (const range of meetingByCode(subjectCode).turnout) {
    if (status === 2) addTo(range.joined)
    if (status === 4) addTo(range.uncounted)
    if (status > 2) {
      range.votes += sign
      range.area = cents(range.area + area)
    }
  }
  const { ballot, voteType } = voteThatCounts(own) ?? own[0]
  for (const topic of topicsOf(subjectCode)) {
    const chosen = ballot?.find(({ code }) => code === topic.code)
    for (const { code, counts } of topic.optionList) {
      const kind = status === 2 ? 'noRecycle' : chosen && kindOf(chosen, code)
      if (!kind) continue
      const tally = counts[channels[voteType - 1]][kind]
      tally.count += sign
      tally.area = cents(tally.area + area)
    }
  }
}

/** Result kinds by the `corporalWish` of a topic: with the majority, not with the majority, no stance. */
const kindsOfWish: Partial<Record<number, ResultKind>> = { 2: 'most', 3: 'noMost', 7: 'allNoSelect' }
const kindsOfResult: Partial<Record<number, ResultKind>> = { 1: 'agree', 2: 'disagree', 3: 'abandon' }

function kindOf({ corporalWish, optionLst }: NonNullable<Ticket['ballot']>[number], optionCode: string): ResultKind {
  const result = optionLst.find(({ code }) => code === optionCode)?.result ?? 4
  const nothing = optionLst.every((option) => option.result === 4)
  return kindsOfWish[corporalWish] ?? (nothing ? 'allNoSelect' : (kindsOfResult[result] ?? 'noSelect'))
}
