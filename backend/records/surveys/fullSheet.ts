/*
 * Builds a sample sheet with the questions S01 to S18, two option trees and the rules that show or
 * hide questions. The trees and rules are constants declared after `fullSheet`, so it can only be
 * called once this module has finished loading. `choice` names options by their places, and the
 * rules refer to those names. Changing the order of the texts in a question therefore changes
 * which answer sets off a rule.
 */
import type { SentLogicRule, SentOption, SentQuestion, SentSheet } from '@/common/api/wjSheet'
import { demoFile } from '../../files'
import { choice } from './choice'

/** Returns a sheet with questions of every type. As from the real backend, some numbers and settings come as text. */
export const fullSheet = (): Required<Pick<SentSheet, 'description' | 'questionList' | 'logicList'>> => ({
  description: '<p>尊敬的业主：为了解小区物业服务情况，请您抽出约 3 分钟填写本问卷。答卷仅用于统计，<b>不会公开个人信息</b>。</p>',
  questionList: [
    choice('S01', 5, '您对目前的物业服务总体是否满意？', ['非常满意', '基本满意', '不满意', '不了解'], { required: true }),
    { code: 'S02', type: 2, title: '请说说不满意的地方', required: true, placeholder: '例如：报修三天没有回音' },
    choice('S03', 6, '您希望优先改善哪些方面？', ['电梯维保与更新', '非机动车充电与停放', '夜间照明与门禁', '绿化养护'], {
      description: '可多选',
    }),
    { code: 'S04', type: 8, title: '如有现场照片或材料，请上传', expand: '{"multiple":true,"fileCountLimit":3}' },
    { code: 'S05', type: 16, title: '请为门岗和秩序维护打分', required: true, expand: { count: 5, allowHalf: true } },
    { code: 'S06', type: '10', title: '您能接受的物业费标准', expand: { min: '1.5', max: '4', unit: '元/m²' } },
    { code: 'S07', type: 3, title: '门禁改造', description: '四月起分批更换单元门禁。下面的方案、照片和演示供您参考，再回答后面的问题。' },
    {
      code: 'S08',
      type: 20,
      title: '改造方案',
      expand: { fileList: [{ fileName: '单元门禁改造方案.pdf', fileUrl: demoFile('锦绣江南花园三期业主大会公告.pdf') }] },
    },
    { code: 'S09', type: 22, title: '改造前后对比', expand: { urlList: ['demo-lift-door.svg', 'demo-lift-panel.svg'].map(demoFile) } },
    { code: 'S10', type: 24, title: '开门演示', expand: { fileList: [{ name: '单元门禁改造演示.mp4', url: demoFile('demo-door.mp4') }] } },
    choice('S11', 4, '您一般通过什么渠道了解小区事务？', ['东门公告栏', '楼栋微信群', '小程序通知', '邻居转告']),
    { code: 'S12', type: 7, title: '您常用的停车位置', optionList: parkingPlaces },
    { code: 'S13', type: 7, title: '您希望增设充电桩的位置', optionList: chargingPlaces },
    { code: 'S14', type: 25, title: '方便上门回访的时间', expand: { showTime: true } },
    { code: 'S15', type: 25, title: '您是哪天入住的？' },
    { code: 'S16', type: 26, title: '家中常住人口', required: 'true', expand: { min: 1, max: 12, precision: 0 } },
    { code: 'S17', type: 1, title: '怎么称呼您？', placeholder: '例如：顾女士' },
    choice('S18', 15, '您是否愿意参加业主座谈会？', ['愿意', '看时间', '不参加'], { required: true }),
  ],
  logicList,
})

/**
 * Builds a rule with a single condition: `questionCode` is the question that appears, and
 * `relateCode` is the one whose answer decides. With one condition, "and" has nothing to combine.
 * A condition that needs no value, such as NOT_EMPTY, gets an empty `valueList`.
 */
const showWhen = (questionCode: string, relateCode: string, condition: string, ...valueList: string[]): SentLogicRule => ({
  questionCode,
  targetAction: 'SHOW',
  expressionList: [{ condition: 'and', logicExpressionList: [{ relateCode, condition, valueList }] }],
})

/**
 * S01-3 is "不满意", so only that answer asks for the reasons in S02. For S05, `targetAction` has to
 * stand after the spread, or the SHOW from `showWhen` would win. The rule for S13 has no
 * `targetAction`, and its "or" makes one match enough: the second option of S03, or P1, the top
 * level "地下车库" of the tree in S12. Codes used here must exist in the question list.
 */
const logicList: SentLogicRule[] = [
  showWhen('S02', 'S01', 'EQUAL', 'S01-3'),
  showWhen('S04', 'S03', 'NOT_EMPTY'),
  // A resident who doesn't know the service needn't rate it.
  { ...showWhen('S05', 'S01', 'EQUAL', 'S01-4'), targetAction: 'hide' },
  {
    questionCode: 'S13',
    expressionList: [
      {
        condition: 'or',
        logicExpressionList: [
          { relateCode: 'S03', condition: 'CONTAINS', valueList: ['S03-2'] },
          { relateCode: 'S12', condition: 'CONTAINS', valueList: ['P1'] },
        ],
      },
    ],
  },
]

/**
 * `code` and `value` are equal, so a rule or a parent link can use the same text for both. `given`
 * adds what ties an option to its level: `childOptionList` in the nested tree, `parentCode` in the
 * flat list. There, C111 leads to C11, then to C1, and ends at ROOT, which isn't an option itself.
 * A new option in the flat list needs the code of an existing option, or ROOT, as its parent.
 */
const option = (code: string, text: string, given: Partial<SentOption> = {}): SentOption => ({ code, value: code, text, ...given })

/** Nested options, three levels deep. */
const parkingPlaces: SentQuestion['optionList'] = [
  option('P1', '地下车库', {
    childOptionList: [
      option('P11', 'B1 层', { childOptionList: [option('P111', 'A 区'), option('P112', 'B 区')] }),
      option('P12', 'B2 层', { childOptionList: [option('P121', 'C 区'), option('P122', 'D 区')] }),
    ],
  }),
  option('P2', '地面', {
    childOptionList: [option('P21', '东苑', { childOptionList: [option('P211', '1 幢北侧'), option('P212', '2 幢南侧')] })],
  }),
]

/** Options of three levels in one flat list: `parentCode` names the option above. */
const chargingPlaces: SentQuestion['optionList'] = [
  option('C1', '东苑', { parentCode: 'ROOT' }),
  option('C2', '西苑', { parentCode: 'ROOT' }),
  option('C11', '1 幢', { parentCode: 'C1' }),
  option('C12', '2 幢', { parentCode: 'C1' }),
  option('C21', '5 幢', { parentCode: 'C2' }),
  option('C111', '单元门旁车棚', { parentCode: 'C11' }),
  option('C112', '北侧空地', { parentCode: 'C11' }),
  option('C121', '南侧围墙边', { parentCode: 'C12' }),
  option('C211', '岗亭对面', { parentCode: 'C21' }),
]
