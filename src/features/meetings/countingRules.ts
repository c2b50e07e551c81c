import type { TopicResultConfig } from '@/common/api/pollResults'
import type { FromMostReportConfig } from '@/common/api/vote'

export interface CountingRule<Key extends string> {
  key: Key
  title: string
  /** Rule that can't be on at the same time: both rules together would count the same ballots twice. */
  excludes?: Key
}

/** The rules by which the votes of a topic are counted. */
export const topicRules: CountingRule<keyof TopicResultConfig>[] = [
  { key: 'joinNotCycleBasic', title: '已发放未回收计入参与表决总数' },
  { key: 'joinNotCycleFromMost', title: '已发放未回收计入已表决的多数票', excludes: 'joinNotCycleToAbandon' },
  { key: 'joinNotCycleToAbandon', title: '已发放未回收计入弃权票', excludes: 'joinNotCycleFromMost' },
  { key: 'passiveToAbandon', title: '整个议题未选计入弃权票', excludes: 'passiveFromMost' },
  { key: 'abandonToAgree', title: '弃权票计入赞同票' },
  { key: 'passiveFromMost', title: '整个议题未选计入已表决的多数票', excludes: 'passiveToAbandon' },
  { key: 'joinVoteFromMost', title: '主动要求赞同大多数计入已表决的多数票' },
  { key: 'allChoiceItemFromMost', title: '从多全部选项' },
  { key: 'choiceAgreeSort', title: '按照选项/候选人得票数（从高到低）排序' },
]

/** Rules of the older service: one has another key, one is missing, and none excludes another. */
export const olderRules = topicRules.reduce<CountingRule<keyof FromMostReportConfig>[]>(
  (rules, { key, title }) =>
    key === 'abandonToAgree' ? rules : [...rules, { key: key === 'passiveToAbandon' ? 'passiveToToAbandon' : key, title }],
  [],
)

/** Returns the stored switches. A rule that was never stored is off. */
export const readSwitches = <Key extends string>(rules: CountingRule<Key>[], stored: Partial<Record<Key, boolean>> | null | undefined) =>
  rules.reduce((switches, { key }) => ({ ...switches, [key]: stored?.[key] === true }), {} as Record<Key, boolean>)

/** Returns the reason why a rule can't be on beside the others; undefined if it can. */
export function whyNotOn<Key extends string>(
  { excludes }: CountingRule<Key>,
  rules: CountingRule<Key>[],
  switches: Record<Key, boolean>,
): string | undefined {
  const other = rules.find(({ key }) => key === excludes && switches[key])
  return other && `该选项与"${other.title}"选项互斥，请勿同时开启`
}
