/*
 * Plans the ballot topics of a meeting: `demoTopics` takes a written plan from `known` by the
 * meeting's code, or else makes one plain topic for each turnout entry. Plans are built by
 * functions, so each call returns new topic objects. The buttons and the `companies` entries in
 * them are shared, though, and changing one in place would change other ballots too.
 */
import type { VoteButton } from '@/common/api/pollBallot'
import { demoFile } from '../../files'
import type { Meeting } from './meeting'
import type { OptionPlan, TopicPlan } from './topics'

/**
 * Buttons for a single option have no `type`; buttons that fill in a whole topic do. `wordsOf` in
 * the online settings looks at the type first and falls back to the status, so both numbers matter
 * for a button's text.
 */
const button = (status: number, text: string, statusColor: string, type?: number): VoteButton => ({
  text,
  status,
  statusColor,
  type,
})
const agree = button(1, '赞同', '#0B7A4B')
const object = button(2, '反对', '#C8222F')
const abstain = button(3, '弃权', '#545968')
const stances = [agree, object, abstain]

const withMajority = button(5, '从多', '#6A54C8', 4)
const withoutMajority = button(6, '不从多', '#545968', 5)
/**
 * Types 6, 7 and 8 follow the order of `stances`, and `wordsOf` maps them back to the texts 1, 2
 * and 3. Reordering `stances` would give these buttons the wrong words. The spread makes copies,
 * so the option buttons stay without a type.
 */
const allStances = stances.map((stance, index) => ({ ...stance, type: 6 + index }))
const noStance = button(7, '不表决', '#8A5000', 10)

/**
 * The order counts, because `candidates` takes people from the top. Two of the first four and four
 * of the first eight have the party flag, one more than the `maxPartySelect` of 1 and 3 on those
 * ballots, so a voter can run into the limit.
 */
const people: [name: string, description: string, partyFlag?: boolean][] = [
  ['沈嘉宁', '3幢，高级工程师，上届委员', true],
  ['欧阳文博', '7幢，执业律师'],
  ['阿依古丽·买买提', '5幢，中学教师'],
  ['傅清和', '1幢，退休会计', true],
  [
    '陆景明',
    '11幢，某建筑设计院结构工程师，参与过三个小区的外墙与屋面改造，熟悉维修资金的申请流程；愿意每月公布收支，并在周末轮值接待业主，协调加装电梯和地下车库渗漏的后续处理。',
    true,
  ],
  ['林晚舟', ''],
  ['唐海燕', '9幢，社区志愿者'],
  ['方志平', '5幢，退休干部', true],
  ['郑家豪', '3幢，个体经营'],
  ['蒋丽华', '5幢，护士长'],
  ['何思远', '2幢，软件工程师'],
  ['高永福', '6幢，退休教师', true],
  ['罗梓萱', '8幢，审计师'],
  ['郭春生', '10幢，物业行业从业十二年'],
]

const faces = ['avatar.svg', 'avatar-2.svg', 'avatar-3.svg']

/**
 * Returns at most the 14 people listed. `liking` starts with 84, 64, 44, 80 and stays between 84
 * and 32; as 5 and 14 have no common factor, no two candidates get the same value.
 */
const candidates = (count: number): OptionPlan[] =>
  people.slice(0, count).map(([title, description, partyFlag = false], index) => ({
    title,
    description,
    partyFlag,
    showImgFlag: true,
    image: demoFile(faces[index % faces.length]),
    // The votes don't follow the order of the options, so that sorting changes the list.
    liking: 84 - ((index * 5) % 14) * 4,
  }))

const companies: OptionPlan[] = [
  { title: '杭州和润物业服务有限公司', description: '物业费 2.40 元/㎡·月，合同期三年' },
  { title: '浙江清源物业管理有限公司', description: '物业费 2.15 元/㎡·月，合同期两年' },
]

/**
 * A topic with one option to agree to, object to or abstain from. It also serves as the fallback
 * for meetings without a written plan.
 */
const single = (title: string, option = '同意该方案'): TopicPlan => ({
  title,
  buttonList: stances,
  fastButtonList: [withMajority, withoutMajority],
  minNum: 1,
  options: [{ title: option }],
})

const liftRepair = () => single('使用专项维修资金更换 3、5、8 幢电梯曳引机', '同意按审价后的 48.6 万元实施')

/** A ballot in every look, on three pages. */
const everyLook = (): TopicPlan[] => [
  liftRepair(),
  {
    title: '选聘物业服务企业',
    buttonList: [{ ...agree, text: '同意' }, object, abstain],
    fastButtonList: [{ ...agree, text: '同意', type: 6 }, ...allStances.slice(1)],
    options: [...companies, { title: '暂不更换，由现有企业续签一年' }],
  },
  {
    title: '小区东门夜间关闭时间',
    pageNo: 2,
    buttonStyleMode: 2,
    minAgreeNum: 1,
    buttonList: [agree],
    options: [
      { title: '22:30', description: '关闭后从南门刷脸进出' },
      { title: '23:30', description: '关闭后从南门刷脸进出', explained: true },
      { title: '不关闭', description: '增加一个夜班岗位，每户每月约 3 元' },
    ],
  },
  {
    title: '选举第四届业主委员会委员',
    pageNo: 2,
    topicType: 2,
    optionStyleMode: 2,
    buttonStyleMode: 3,
    minAgreeNum: 1,
    maxAgreeNum: 5,
    minPartySelect: 1,
    maxPartySelect: 3,
    buttonList: [agree],
    fastButtonList: [withMajority, withoutMajority],
    options: candidates(8).map((candidate, index) => ({ ...candidate, explained: index === 0 })),
  },
  {
    title: '公共收益的用途（可多选）',
    topicType: 3,
    pageNo: 3,
    buttonStyleMode: 3,
    maxAgreeNum: 3,
    buttonList: [agree],
    options: ['补充专项维修资金', '增设儿童游乐设施', '更新门禁与监控', '绿化补种', '抵扣物业费'].map((title, index) => ({
      title,
      fraction: `${5 - index}分`,
    })),
  },
  {
    title: '授权业主委员会的事项',
    pageNo: 3,
    fastPosition: 2,
    maxAgreeNum: -1,
    buttonList: stances,
    fastButtonList: [withMajority, withoutMajority, noStance],
    options: [{ title: '签订物业服务合同' }, { title: '审批 5 万元以内的应急维修' }],
  },
]

/**
 * The order of topics in `everyLook` matters: the online settings of S001 and VS1201 attach
 * warnings to the topic codes ending in -4 and -5, and the text for -4 speaks of choosing five
 * candidates, which fits the election in fourth place.
 */
const known: Record<string, () => TopicPlan[]> = {
  S001: everyLook,
  VS1201: everyLook,
  VS1203: everyLook,
  VS1001: () => [
    {
      title: '关于选聘物业服务企业并签订服务合同的表决',
      buttonList: stances,
      fastButtonList: [withMajority, withoutMajority],
      options: companies,
    },
    {
      title: '选举第四届业主委员会委员',
      topicType: 2,
      maxAgreeNum: 3,
      minPartySelect: 0,
      maxPartySelect: 1,
      buttonList: stances,
      fastButtonList: [...allStances, withMajority, withoutMajority],
      options: candidates(4),
    },
    liftRepair(),
  ],
  VS1106: () => [
    {
      title: '选举第三届业主委员会委员',
      topicType: 2,
      maxAgreeNum: 7,
      buttonList: stances,
      fastButtonList: allStances,
      options: candidates(14),
    },
  ],
  // The two titles equal those of this meeting's turnout entries in `otherMeetings`; keep them in
  // step.
  VS1107: () => [
    // Two rules that exclude each other, from a time when this wasn't checked.
    { ...single('地下车库改造'), rules: { passiveToAbandon: true, passiveFromMost: true } },
    single('地面车位重新划线'),
  ],
}

/**
 * `||` is needed for the title, since a turnout that covers the whole meeting has an empty string
 * there, which `??` would keep. VS1002 thus gets one topic named after the meeting, and VS1003
 * gets two with their own titles.
 */
export const demoTopics = ({ code, title, turnout }: Meeting): TopicPlan[] =>
  known[code]?.() ?? turnout.map((range) => single(range.title || title))
