/*
 * Builds the question sheet that goes out with a survey. `sheetOf` sets title, greeting and survey
 * code, then adds questions and logic from the sheet written for that survey code or, failing
 * that, from the usual sheet for its type. Both tables hold functions, so a sheet is put together
 * when it is asked for.
 */
import type { SentQuestion, SentSheet } from '@/common/api/wjSheet'
import { choice } from './choice'
import { fullSheet } from './fullSheet'
import type { Survey } from './survey'

/** Returns the questions of a survey. */
export function sheetOf({ code, title, type }: Survey): SentSheet {
  // The code goes before the type: `WJ2002` has type 3 but gets its own sheet about parking. A
  // type without an entry in `usual` makes this line throw. The spread comes last, so a title or
  // description in a sheet would win over the ones set here.
  return { title, description: greeting, surveyCode: code, ...(known[code] ?? usual[type])() }
}

const greeting = '<p>尊敬的业主：您的意见会汇总成报告，<b>不会公开个人信息</b>。填写约需三分钟。</p>'

/**
 * The code is passed in because the remark closes sheets of different lengths, as Q3, Q4 or Q5.
 */
const remark = (code: string): SentQuestion => ({ code, type: 2, title: '您还有哪些意见或建议？', placeholder: '请输入内容' })
const required = { required: true }

const known: Record<string, () => SentSheet> = {
  WJ2001: fullSheet,
  // The rule ties Q2 to the number of cars in Q1: an answer of 0 doesn't meet GREATER 0, while 1
  // to 5 do.
  WJ2002: () => ({
    questionList: [
      { code: 'Q1', type: 26, title: '您家有几辆汽车？', required: true, expand: { min: 0, max: 5, precision: 0 } },
      choice('Q2', 5, '平时停在哪里？', ['自有车位', '月租车位', '地面临停', '小区外'], required),
      { code: 'Q3', type: 10, title: '您能接受的月租', expand: { min: 100, max: 600, unit: '元' } },
      choice('Q4', 6, '希望先解决什么？', ['访客停车', '充电车位', '夜间无车位', '占用消防通道'], { description: '可多选' }),
      remark('Q5'),
    ],
    logicList: [
      {
        questionCode: 'Q2',
        targetAction: 'SHOW',
        expressionList: [{ condition: 'and', logicExpressionList: [{ relateCode: 'Q1', condition: 'GREATER', valueList: ['0'] }] }],
      },
    ],
  }),
}

/** Usual sheets by the kind of survey. */
const usual: Record<number, () => SentSheet> = {
  // Q4 depends on an answer to Q1 other than `Q1-1`, so this value has to stay in step with the
  // option codes of Q1.
  1: () => ({
    questionList: [
      choice('Q1', 5, '您对目前的物业服务总体是否满意？', ['非常满意', '基本满意', '不满意', '不了解'], required),
      { code: 'Q2', type: 16, title: '请为门岗和秩序维护打分', required: true, expand: { count: 5 } },
      { code: 'Q3', type: 10, title: '请为公共区域保洁打分', expand: { min: 0, max: 10, unit: '分' } },
      choice('Q4', 6, '哪些方面需要改进？', ['电梯维保', '夜间照明', '绿化养护', '来访登记'], { description: '可多选' }),
      remark('Q5'),
    ],
    logicList: [
      {
        questionCode: 'Q4',
        targetAction: 'SHOW',
        expressionList: [{ condition: 'and', logicExpressionList: [{ relateCode: 'Q1', condition: 'NOT_EQUAL', valueList: ['Q1-1'] }] }],
      },
    ],
  }),
  2: () => ({
    questionList: [
      choice('Q1', 5, '您是否同意方案？', ['同意', '原则同意，细节再议', '不同意'], required),
      choice('Q2', 6, '您最关心哪些方面？', ['费用', '施工时间', '噪声和安全', '后续维护'], { description: '可多选' }),
      remark('Q3'),
    ],
  }),
  3: () => ({
    questionList: [
      choice('Q1', 5, '您家是否有这项需求？', ['有，希望尽快', '有，不着急', '没有'], required),
      { code: 'Q2', type: 26, title: '涉及几位家庭成员？', expand: { min: 1, max: 12, precision: 0 } },
      choice('Q3', 4, '方便的时段', ['工作日白天', '工作日晚上', '周末']),
      remark('Q4'),
    ],
  }),
  4: () => ({
    questionList: [
      { code: 'Q1', type: 1, title: '联系人姓名', required: true, placeholder: '请输入姓名' },
      { code: 'Q2', type: 25, title: '方便联系的时间', expand: { showTime: true } },
      { code: 'Q3', type: 8, title: '如有现场照片，请上传', expand: { multiple: true, fileCountLimit: 3 } },
      remark('Q4'),
    ],
  }),
}
