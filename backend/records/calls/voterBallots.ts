import type { VoterBallot } from '@/common/api/vote'
import { ballotChannels, choice, olderVoters } from '../olderVotes/voters'
import { calleeByCode } from './callees'

/**
 * Returns the ballots of a voter. If the older vote service doesn't know the voter, the ballots come from the tickets of the voter's
 * houses.
 */
export const ballotsOf = (voterId: unknown): VoterBallot[] =>
  olderVoters.find((voter) => voter.voterId === Number(voterId))?.ballots ??
  calleeByCode(voterId)
    .houses.flatMap(({ tickets }) => tickets)
    .filter(({ status }) => status > 2)
    .map(({ joinCode: voteCode, voteType, ballot }) => ({
      voteCode,
      channel: ballotChannels[voteType],
      state: ballot ? 1 : 0,
      dataList: ballot?.map(({ code, corporalWish, optionLst }) => ({
        voteId: code,
        voteCode,
        fromMostCode: corporalWish,
        voterChoiceList: optionLst.map((option) => choice(option.code, Math.min(option.result, 4))),
      })),
    }))
