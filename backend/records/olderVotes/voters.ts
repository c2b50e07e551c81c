/*
 * Keeps voters of the older vote service with their ballots, and takes in ballots that are entered
 * for them. `voter` and `ballot` build the sample records, and `choice` gives each option's status
 * its text, for samples and new ballots alike. `addOlderBallot` looks for the vote code among all
 * voters through `isOnOlderBallot` before it changes the voter.
 */
import type { UserVoteInfo } from '@/common/api/phoneBallot'
import type { VoterBallot, VoterChoice, VoterOfCode } from '@/common/api/vote'
import { collection } from '../../collection'
import { fail } from '../../service'
import { day } from '../../time'
import { topicsOf } from '../meetings/topics'

/** A voter in the older vote service, with the voter's ballots. */
interface OlderVoter extends Omit<VoterOfCode, 'voteCode' | 'subTitle'> {
  voterId: number
  subjectInsId: number
  ballots: VoterBallot[]
}

/** States of a voter, by number. */
export const voterStates: Record<string, string> = { 1: '未参会', 2: '已参会未投票', 3: '已投票', 4: '已投待唱票' }
/**
 * The position is the status number, so the order must not change: 1 is 赞同 and 5 is 废除.
 */
const choiceStates = ['待唱票', '赞同', '反对', '弃权', '未选', '废除']

export const olderVoters = collection<OlderVoter>(() => [
  voter(8101, '陈慕华', '3幢2单元1702室', {
    voterStatus: '已投票',
    ballots: [ballot('A10086', '上门', [[1, 2], [1, 3, 2], [1]]), ballot('K20317', '网络', [[4, 4], [0, 0, 0, 0], [2]], 2)],
  }),
  voter(8102, '阿依古丽·买买提', '5幢1单元301室', {
    voterStatus: '已投待唱票',
    lastVisitCode: '已领已投',
    lastVisitTime: day(-2, '18:20'),
    ballots: [ballot('B30522', '业主卡', [])],
  }),
  voter(8103, '傅清和', '1幢1单元101室', { voterStatus: '未参会', lastVisitCode: '没找到业主', ballots: [] }),
])

function voter(
  voterId: number,
  voterName: string,
  totalHouseName: string,
  known: Partial<OlderVoter> & Pick<OlderVoter, 'ballots' | 'voterStatus'>,
): OlderVoter {
  // `known` is spread last, so a voter's own visit code or time replaces the defaults.
  return { voterId, subjectInsId: 1001, voterName, totalHouseName, lastVisitCode: '已领已投', lastVisitTime: day(-1, '10:05'), ...known }
}

/** Returns a ballot. `chosen` has the status of each option, topic by topic. The ballot leaves out options without a status. */
function ballot(voteCode: string, channel: string, chosen: number[][], fromMostCode?: number): VoterBallot {
  // Goes through all topics of the meeting, so a topic without statuses still gets an entry with
  // an empty choice list. Statuses belong to options by position: [1, 3, 2] marks the three
  // options 赞同, 弃权 and 反对. A topic must not get more statuses than it has options, or reading
  // `code` throws.
  const dataList = topicsOf('VS1001').map(({ code, optionList }, place) => ({
    voteId: code,
    voteCode,
    fromMostCode,
    voterChoiceList: (chosen[place] ?? []).map((status, index) => choice(optionList[index].code, status)),
  }))
  return { voteCode, channel, state: chosen.length ? 1 : 0, dataList }
}

export const choice = (choiceId: VoterChoice['choiceId'], status: number): VoterChoice => ({
  choiceId,
  status,
  choiceStatus: choiceStates[status],
})

/**
 * The position is the channel number that `addOlderBallot` receives: 3 gives 电话.
 */
export const ballotChannels = ['', '网络', '上门', '电话', '短信', '业主卡']

export const isOnOlderBallot = (code: string) => olderVoters.some(({ ballots }) => ballots.some(({ voteCode }) => voteCode === code))

/** Adds a ballot to the ballots of a voter. Staff have filled in the ballot for the voter. */
export function addOlderBallot(voter: OlderVoter, voteCode: string, channel: number, answers: UserVoteInfo[]) {
  if (isOnOlderBallot(voteCode)) fail(`投票码${voteCode}已被使用`)
  const dataList = answers.map(({ voteId, corporalWish, chioceLst }) => ({
    voteId: String(voteId),
    voteCode,
    fromMostCode: corporalWish,
    voterChoiceList: chioceLst.map(({ choiceId, choiceStatus }) => choice(choiceId, choiceStatus)),
  }))
  voter.ballots.push({ voteCode, channel: ballotChannels[channel], state: 1, dataList })
  // Set whatever the state was before, so even a voter at 未参会 moves straight to 已投票.
  voter.voterStatus = voterStates[3]
  return { voteCode }
}
