import type { Page } from '@playwright/test'
import type { SentQuestion, SentSheet } from '../../src/common/api/wjSheet'
import { App } from '../../tests/support'
import { median } from './owners'
import { slowDown } from './start'

interface SheetFigures {
  questions: number
  /** From a character typed into a text to the frame that shows it, CPU slowed four times: median and worst. */
  typeMs: number
  slowestMs: number
}

/** Returns a sheet in which two of three questions appear and disappear with an answer above them. */
function longSheet(count: number): SentSheet {
  const code = (index: number) => `Q${index}`
  const optionList = ['满意', '一般', '不满意', '不了解'].map((text) => ({ code: text, text }))
  const kinds: Partial<SentQuestion>[] = [
    { type: 1 },
    { type: 5, optionList },
    { type: 6, optionList },
    { type: 2 },
    { type: 26 },
    { type: 16 },
  ]
  const places = Array.from({ length: count }, (_, index) => index)
  return {
    title: '长问卷',
    questionList: places.map((index) => ({ code: code(index), title: `第${index + 1}个问题`, ...kinds[index % kinds.length] })),
    logicList: places
      .filter((index) => index % 3)
      .map((index) => ({
        questionCode: code(index),
        targetAction: 'SHOW',
        expressionList: [
          {
            condition: 'or',
            logicExpressionList: [
              { relateCode: code(0), condition: 'NOT_EQUAL', valueList: ['无'] },
              { relateCode: code(index - 1), condition: 'NOT_EMPTY' },
            ],
          },
        ],
      })),
  }
}

/** Types into the first question of a long sheet that staff fill in. The page shows the app with a session. */
export async function measureTyping(page: Page, server: string, questions = 100): Promise<SheetFigures> {
  const app = new App(page, server)
  await app.next({ path: '/wj/answer/ticket/get', body: { code: '0000', data: longSheet(questions) } })
  await app.open('/pages/workspace/survey/answer/ticketRecord?surveyCode=WJ2001')
  await app.top
    .locator('.question-card')
    .nth(questions - 1)
    .waitFor()
  await app.top.locator('input.answer-line').first().focus()
  await slowDown(page)
  const times = await page.evaluate(typeCharacters, 30)
  return { questions, typeMs: median(times), slowestMs: Math.round(Math.max(...times)) }
}

/** Types into the field in focus and returns the time until the frame after each character. Runs in the page. */
export async function typeCharacters(count: number): Promise<number[]> {
  const drawn = new MessageChannel()
  /** Waits for a frame. The frame is drawn right after its callbacks, and the next message arrives after that. */
  const frame = () =>
    new Promise((resolve) =>
      requestAnimationFrame(() => {
        drawn.port1.onmessage = resolve
        drawn.port2.postMessage('')
      }),
    )
  const times: number[] = []
  for (let typed = 0; typed < count; typed++) {
    await frame()
    const start = performance.now()
    document.execCommand('insertText', false, '好')
    await frame()
    times.push(performance.now() - start)
  }
  return times
}
