/*
 * Tests what canvassers send from the page of a house: visits, owner changes, ballots and answer
 * sheets. `visit` and `ownerChange` build forms that differ only in the list they start from, the
 * button and the paths. The visits get tests of their own first, on an app that was closed before
 * the response and on a series of attempts, where the app has to tell a repeat from a new visit.
 * The same `visits` then join the other forms in the shared tests.
 */
import { lostAnswers, type SentForm } from '../lostAnswers'
import { type App, expect, test } from '../support'

const voters = '/pages/workspace/vote/offline/index?code=VS1201'
const survey = '/pages/workspace/survey/server/offline/index?code=WJ2001'
const questionnaire = '/pages/workspace/wj/offline/index?code=WQ2001'

const shows = (app: App) => expect(app.page.getByText('提交成功')).toBeVisible()

/** Opens the page of a house from the canvasser's list. */
async function openHouse(app: App, list: string) {
  await app.open(list)
  await app.top.locator('.house-card').filter({ hasText: '1幢1单元102室' }).getByRole('heading').click()
  // The notice is expected at each opening of a house. If it didn't show, this click would wait
  // until the test times out.
  await app.top.getByText('我已知晓').click()
}

const visit = (list: string, button: string, path: string, lookUp: string): SentForm => ({
  async fill(app) {
    await openHouse(app, list)
    await app.tap('更新拜访记录')
    await app.tap('非自住')
  },
  send: (app) => app.tap(button),
  // Only the remark changes while the result stays 非自住, so a comparison of results alone would
  // take the correction for a repeat and drop it.
  correct: (app) => app.top.getByLabel('拜访备注').fill('周末再来'),
  path,
  lookUp,
  shows,
})

const ownerChange = (list: string, path: string): SentForm => {
  const nameOwner = (app: App, name: string) => app.top.getByLabel('业主姓名', { exact: true }).fill(name)
  return {
    async fill(app) {
      await openHouse(app, list)
      await app.tap('业主变更')
      // The form loads the present owner's name. Waiting for it keeps a late response from
      // overwriting the name typed next.
      await expect(app.top.getByLabel('业主姓名', { exact: true })).not.toHaveValue('')
      await nameOwner(app, '程远')
    },
    send: (app) => app.tap('提交'),
    correct: (app) => nameOwner(app, '陈慕华'),
    path,
    shows,
  }
}

const visits = {
  'a visit to a voter': visit(voters, '确定更新', '/poll/visit/goHouse/save', '/poll/elector/visit/record'),
  'a visit for a survey': visit(survey, '确认更新', '/wj/survey/offline/visit/add', '/wj/survey/participant/visit/list'),
  'a visit for an older questionnaire': visit(questionnaire, '提交', '/wj/offline/visit/add', '/wj/visit/record/query'),
}

for (const [what, { fill, send, path }] of Object.entries(visits)) {
  test(`${what} isn't sent again without a question, even if the app was closed before the response`, async ({ app, page }) => {
    const question = page.getByText('上次提交可能已成功，确定再次提交吗？')
    await app.login()
    await fill(app)
    await app.allLoaded()
    // The visit reaches the server, but its response is held back.
    await app.next({ path, hold: true })
    await send(app)
    await expect.poll(() => app.requests(path)).toHaveLength(1)
    // Ends the app while it still waits. The response is released only afterwards, so the app
    // can't receive it, and what it knows of the attempt has to outlast the page.
    await page.goto('about:blank')
    await app.release()

    await app.login()
    await fill(app)
    await app.allLoaded()
    await send(app)
    await expect(question).toBeVisible()
    // Still one request while the question is open. The second goes out only after the tap on 确定.
    expect(await app.requests(path)).toHaveLength(1)
    await page.getByRole('dialog').filter({ has: question }).getByRole('button', { name: '确定' }).click()
    await expect(page.getByText('提交成功')).toBeVisible()
    expect(await app.requests(path)).toHaveLength(2)
  })
}

test('the app asks before a second visit only if the visit repeats an attempt that may have arrived', async ({ app, page }) => {
  const { fill, send, path } = visits['a visit to a voter']
  const isSending = (url: URL) => url.pathname.endsWith(path)
  const done = page.getByText('提交成功')
  // Starts from the login each time. `fill` has already chosen 非自住, and the tap after it chooses
  // `result`, which by default is the same.
  const again = async (result = '非自住') => {
    await app.login()
    await fill(app)
    await app.tap(result)
    await app.allLoaded()
    await send(app)
  }
  await again()
  await expect(done).toBeVisible()
  // This attempt is stopped in the browser and never reaches the server, so the next one must go
  // through without a question.
  await page.route(isSending, (call) => call.abort())
  await again()
  await app.saidUnanswered()
  await page.unroute(isSending)
  // The server shows only the first visit: the second visit never arrived.
  await again()
  await expect(done).toBeVisible()

  // Here the server stores the visit and only the response is lost. The look at the record is
  // blocked as well, so the app can't settle the outcome by itself.
  await app.next({ path, drop: true })
  await page.route('**/poll/elector/visit/record', (call) => call.abort())
  await again()
  await app.saidUnanswered()
  await page.unroute('**/poll/elector/visit/record')
  // The server has stored the last visit, but the new visit has another result.
  await again('没找到业主')
  await expect(done).toBeVisible()

  await again()
  await expect(done).toBeVisible()
  await app.next({ path, hold: true })
  // Counted before the held visit is sent. It must raise the number by one, and the repeat below
  // must not raise it further.
  const before = (await app.requests(path)).length
  await again()
  await expect.poll(async () => (await app.requests(path)).length).toBe(before + 1)
  // The app isn't restarted this time: the same visit is entered again while the first still waits
  // for its response.
  await app.pressBack()
  await app.tap('更新拜访记录')
  await app.tap('非自住')
  await send(app)
  await expect(page.getByText('上次提交可能已成功，确定再次提交吗？')).toBeVisible()
  expect(await app.requests(path)).toHaveLength(before + 1)
})

lostAnswers('at the door', {
  ...visits,
  "an owner change of a voter's house": ownerChange(voters, '/poll/visit/owner/change'),
  'an owner change for a survey': ownerChange(survey, '/wj/participant/modify'),
  'an owner change for an older questionnaire': ownerChange(questionnaire, '/crm/cust/vt/owner/modify'),
  'a ballot': {
    async fill(app) {
      await openHouse(app, voters)
      for (const button of ['更新拜访记录', '去投票', '下一步']) await app.tap(button)
      // The last page and its button are both called 确定提交. Waiting for the title makes sure that
      // `send` taps on the right page.
      await expect(app.title).toHaveText('确定提交')
    },
    send: (app) => app.tap('确定提交'),
    path: '/poll/vote/exec/offline',
    lookUp: '/poll/elector/join/record/list',
    shows,
  },
  'the answer sheet of a household': {
    async fill(app) {
      await openHouse(app, survey)
      for (const button of ['更新拜访记录', '去填写问卷']) await app.tap(button)
      await app.top.getByText('不满意', { exact: true }).click()
      await app.tap('下一步')
      await expect(app.title).toHaveText('确认提交')
    },
    send: (app) => app.tap('确定提交'),
    // The answers are one page back, so the correction returns there, chooses another one and
    // moves forward again to where `send` finds its button.
    async correct(app) {
      await app.tap('返回修改')
      await app.top.getByText('基本满意', { exact: true }).click()
      await app.tap('下一步')
    },
    path: '/wj/answer/offline/submit',
    lookUp: '/wj/participant/answer/list',
    shows,
  },
})
