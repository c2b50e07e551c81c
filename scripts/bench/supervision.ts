import type { Page } from '@playwright/test'
import type { FormLogicRule, SupervisionDimension, SupervisionFormItem } from '../../src/common/api/supervision'
import { App } from '../../tests/support'
import { median } from './owners'
import { slowDown } from './start'
import { typeCharacters } from './survey'

interface FormFigures {
  items: number
  /** From a character typed into a text to the frame that shows it, CPU slowed four times: median and worst. */
  typeMs: number
  slowestMs: number
}

const code = (index: number) => `I${index}`

/** Returns a form with items of seven kinds, in dimensions of fifteen items. */
function longForm(count: number): SupervisionDimension[] {
  const options = ['完好', '轻微', '严重'].map((label) => ({ value: label, label }))
  const kinds: SupervisionFormItem[] = [
    { type: 'input' },
    { type: 'radio', options: { options } },
    { type: 'number', options: { min: 0, precision: 1 } },
    { type: 'en-select', options: { options } },
    { type: 'textarea' },
    { type: 'rate' },
    {
      type: 'detail',
      children: [
        { code: 'X', title: '位置', type: 'input' },
        { code: 'Y', title: '数量', type: 'number' },
      ],
    },
  ]
  const items = Array.from({ length: count }, (_, index) => ({
    code: code(index),
    title: `第${index + 1}项`,
    ...kinds[index % kinds.length],
  }))
  return Array.from({ length: Math.ceil(count / 15) }, (_, place) => ({
    dimensionCode: `D${place}`,
    dimensionTitle: `维度${place + 1}`,
    formItemList: items.slice(place * 15, place * 15 + 15),
  }))
}

/** Returns rules by which two of three items appear and disappear with an answer above them. */
const longLogic = (count: number): FormLogicRule[] =>
  Array.from({ length: count }, (_, index) => index)
    .filter((index) => index % 3)
    .map((index) => ({
      targetType: 2,
      targetAction: 'SHOW',
      targetCode: code(index),
      logicExpressionGroupList: [
        {
          condition: 'or',
          logicExpression: [
            { relateCode: code(0), condition: 'NOT_EQUAL', valueList: ['无'] },
            { relateCode: code(index - 1), condition: 'NOT_EMPTY' },
          ],
        },
      ],
    }))

/** Types into the first item of a long form for a point. The page shows the app with a session. */
export async function measureFormTyping(page: Page, server: string, items = 150): Promise<FormFigures> {
  const app = new App(page, server)
  await app.next({
    path: '/eval/supervision/form/ticket',
    body: { code: '0000', data: { code: 'F', dimensionFormItemList: longForm(items) } },
  })
  await app.next({ path: '/eval/supervision/form/logic/list', body: { code: '0000', data: longLogic(items) } })
  await app.open(
    '/pages/workspace/monitor/property-supervision/task/index?itemCode=WY01&projectCode=JL3002&formCode=WYB01&cycleCode=JH3001',
  )
  await app.top.getByText(`第${items}项`).waitFor()
  await app.top.getByLabel('第1项', { exact: true }).focus()
  await slowDown(page)
  const times = await page.evaluate(typeCharacters, 30)
  return { items, typeMs: median(times), slowestMs: Math.round(Math.max(...times)) }
}
