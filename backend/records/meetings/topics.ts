import type { BallotTopic, VoteButton, VoteOption } from '@/common/api/pollBallot'
import type { TopicResultConfig } from '@/common/api/pollResults'
import { collection } from '../../collection'
import { fail } from '../../service'
import { meetings } from './activities'
import { demoCounts, type Counts } from './counts'
import { demoTopics } from './demoTopics'
import type { Meeting } from './meeting'

/** A topic on which a meeting votes, with its ballot and the votes that have come. */
export interface Topic extends Omit<BallotTopic, 'optionList' | 'fastButtonList' | 'corporalWish' | 'config'> {
  subjectCode: string
  /** Buttons for the topic as a whole. `buttonList`: buttons for each option. */
  fastButtonList: VoteButton[]
  buttonList: VoteButton[]
  optionList: TopicOption[]
  rules: TopicResultConfig
}

export interface TopicOption extends Omit<VoteOption, 'expandLink'> {
  description: string
  /** True if a page explains the option. */
  explained?: boolean
  /** Points of the option, shown beside its title: "5分". */
  fraction?: string
  counts: Counts
}

/** A topic before its meeting is known. Fields that aren't given have their usual values. */
export interface TopicPlan extends Partial<Omit<Topic, 'optionList' | 'rules'>> {
  title: string
  options: OptionPlan[]
  rules?: Partial<TopicResultConfig>
}

export interface OptionPlan extends Partial<Omit<TopicOption, 'code' | 'counts'>> {
  title: string
  /** Approval in per cent, among the voters who decide option by option. */
  liking?: number
}

const rules: TopicResultConfig = {
  joinNotCycleBasic: true,
  joinNotCycleFromMost: false,
  joinNotCycleToAbandon: false,
  passiveToAbandon: false,
  passiveFromMost: false,
  abandonToAgree: false,
  joinVoteFromMost: false,
  allChoiceItemFromMost: false,
  choiceAgreeSort: false,
}

export const topics = collection<Topic>(() =>
  meetings.flatMap((meeting) => demoTopics(meeting).map((plan, index) => newTopic(meeting, plan, `${meeting.code}-${index + 1}`))),
)

export const topicsOf = (subjectCode: unknown) => topics.filter((topic) => topic.subjectCode === subjectCode)
export const topicByCode = (topicCode: unknown) => topics.find(({ code }) => code === topicCode) ?? fail('议题不存在')

/** Returns the address of a page that explains an option. */
export const optionPage = (origin: string, code: string) => `${origin}/poll/topic/option/page?code=${code}`

/** Returns the voters of a topic: its own voters, or the voters of the whole meeting. */
export const votersOf = ({ turnout }: Meeting, title: string) => turnout.find((range) => range.title === title) ?? turnout[0]

function newTopic(meeting: Meeting, { options, rules: changed, ...plan }: TopicPlan, code: string): Topic {
  return {
    code,
    subjectCode: meeting.code,
    pageNo: 1,
    topicType: 1,
    optionStyleMode: 1,
    buttonStyleMode: 1,
    fastPosition: 1,
    minAgreeNum: 0,
    maxAgreeNum: 1,
    minPartySelect: -1,
    maxPartySelect: -1,
    minNum: 0,
    maxNum: -1,
    fastButtonList: [],
    buttonList: [],
    ...plan,
    optionList: options.map(({ liking, ...option }, index) => ({
      code: `${code}-${index + 1}`,
      description: '',
      counts: demoCounts(votersOf(meeting, plan.title), liking ?? 76 - index * 11),
      ...option,
    })),
    rules: { ...rules, ...changed },
  }
}
