import type { OptionResult, ResultKind, ResultTally, TopicResultConfig } from '@/common/api/pollResults'
import type { Counts } from './counts'
import { cents, percent } from './rates'

/** Votes on a topic, to which the rules of counting are applied. */
export interface Ballots {
  /** Number of options to which a voter may agree. */
  maxAgreeNum: number
  optionList: { code: string; title: string; counts: Counts }[]
}

export const kinds = 'agree disagree abandon noSelect invalid allNoSelect most noMost noRecycle'.split(' ') as ResultKind[]

type Option = Ballots['optionList'][number]

/** Rules that count votes with the majority, each with the kind of votes that it moves. */
const withMajority: [rule: keyof TopicResultConfig, votes: ResultKind][] = [
  ['joinNotCycleFromMost', 'noRecycle'],
  ['passiveFromMost', 'allNoSelect'],
  ['joinVoteFromMost', 'most'],
]

/** Returns the result of each option. Rules may move votes from one kind to another, but no vote gets lost or counts twice. */
export function countOptions(ballots: Ballots, rules: TopicResultConfig): OptionResult[] {
  const options = ballots.optionList.map((option) => ({ ...option, counts: withAbstentions(option.counts, rules) }))
  for (const { counts } of majorityOptions(options, ballots.maxAgreeNum, rules)) joinMajority(counts, rules)
  const { voteNum, voteArea } = participants(ballots, rules)
  return (rules.choiceAgreeSort ? byApproval(options) : options).map(({ code, title, counts }) => {
    const totals = Object.fromEntries(kinds.map((kind) => [kind, sum(counts, kind)])) as Record<ResultKind, ResultTally>
    return {
      optionCode: code,
      optionName: title,
      rightNum: totals.agree.count,
      rightNumPercent: percent(totals.agree.count, voteNum),
      rightArea: totals.agree.area,
      rightAreaPercent: percent(totals.agree.area, voteArea),
      ...totals,
      detail: counts,
    }
  })
}

/**
 * Returns the number and area of the voters who took part in the topic. Ballots that were not returned count as soon as any rule
 * counts them.
 */
export function participants({ optionList }: Ballots, rules: TopicResultConfig) {
  const notReturned = rules.joinNotCycleBasic || rules.joinNotCycleFromMost || rules.joinNotCycleToAbandon
  // The first option is enough: each counted voter stands once in the counts of every option.
  const counted = kinds.filter((kind) => notReturned || kind !== 'noRecycle').map((kind) => sum(optionList[0].counts, kind))
  const { count, area } = counted.reduce(plus)
  return { voteNum: count, voteArea: area }
}

const plus = (one: ResultTally, other: ResultTally): ResultTally => ({
  count: one.count + other.count,
  area: cents(one.area + other.area),
})
const sum = (counts: Counts, kind: ResultKind) =>
  Object.values(counts)
    .map((tallies) => tallies[kind])
    .reduce(plus)

function move(counts: Counts, from: ResultKind, to: ResultKind): void {
  for (const tallies of Object.values(counts)) {
    tallies[to] = plus(tallies[to], tallies[from])
    tallies[from] = { count: 0, area: 0 }
  }
}

function withAbstentions(stored: Counts, rules: TopicResultConfig): Counts {
  const counts = structuredClone(stored)
  if (rules.joinNotCycleToAbandon) move(counts, 'noRecycle', 'abandon')
  if (rules.passiveToAbandon) move(counts, 'allNoSelect', 'abandon')
  if (rules.abandonToAgree) move(counts, 'abandon', 'agree')
  return counts
}

const byApproval = (options: Option[]) =>
  [...options].sort((one, other) => sum(other.counts, 'agree').count - sum(one.counts, 'agree').count)

/**
 * Returns the options for which the rules may add votes to the majority: those with most approvals, as many as a voter may agree to.
 * Without such a limit, or with the rule `allChoiceItemFromMost`, these are all options.
 */
const majorityOptions = (options: Option[], limit: number, { allChoiceItemFromMost }: TopicResultConfig) =>
  allChoiceItemFromMost || limit < 0 ? options : byApproval(options).slice(0, limit)

function joinMajority(counts: Counts, rules: TopicResultConfig): void {
  const stances = (['agree', 'disagree', 'abandon'] as const).map((kind) => ({ kind, votes: sum(counts, kind).count }))
  const { kind: majority } = stances.reduce((most, stance) => (stance.votes > most.votes ? stance : most))
  for (const [rule, votes] of withMajority) if (rules[rule]) move(counts, votes, majority)
}
