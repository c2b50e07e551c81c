import { type App, expect, test } from './support'

const notSaved = '拜访记录尚未更新'
const question = `${notSaved}，确定返回？`
const houseName = '1幢1单元102室'

interface Canvass {
  list: string
  form: string
  /** Button of the visit form that opens the ballot or the questions. */
  fillIn: string
  answer?: string
  save: string
  savePath: string
  code: string
  photos: string
}

const votes: Canvass = {
  list: '/pages/workspace/vote/offline/index?code=VS1201',
  form: 'pages/workspace/vote/offline/visit/update',
  fillIn: '去投票',
  save: '确定更新',
  savePath: '/poll/visit/goHouse/save',
  code: '投票码',
  photos: 'visitImage',
}
const surveys: Canvass = {
  list: '/pages/workspace/survey/server/offline/index?code=WJ2001',
  form: 'pages/workspace/survey/server/offline/visit/index',
  fillIn: '去填写问卷',
  answer: '基本满意',
  save: '确认更新',
  savePath: '/wj/survey/offline/visit/add',
  code: '参与码',
  photos: 'visitImage',
}

async function openVisit(app: App, { list, form }: Canvass, onTerminal = false) {
  await app.login()
  if (onTerminal) {
    await app.page.evaluate(() => {
      Object.assign(window.phone, { kind: 'pda' })
      localStorage.setItem('corvane-device:HMA300-bluetoothAddress', '"00:15:83:04:21:A0"')
    })
  }
  await app.open(list)
  await app.top.locator('.house-card').filter({ hasText: houseName }).getByRole('heading').click()
  await app.top.getByText('我已知晓').click()
  await app.tap('更新拜访记录')
  if (onTerminal) await app.tap('不开启')
  await expect.poll(() => app.route()).toBe(form)
}

async function handIn(app: App, { fillIn, answer }: Canvass) {
  await app.tap(fillIn)
  if (answer) await app.top.getByText(answer, { exact: true }).click()
  await app.tap('下一步')
  await app.tap('确定提交')
}

const tapTag = (app: App) => app.tap('周末在家')

async function addPhoto(app: App) {
  await app.next({ path: '/oss/upload', wait: 3000 })
  app.page.once('filechooser', (chooser) => chooser.setFiles('public/static/images/photos/vote-success.png'))
  await app.tap('添加照片')
  await app.top.getByText('从相册选择').click()
  await expect(app.top.getByText('上传中')).toBeVisible()
}

async function agreeOnReturn(app: App) {
  await app.tap('预约回访')
  await app.top.getByRole('switch', { name: '需要回访' }).click()
  await app.top.getByLabel('预约内容').fill('补签授权委托书')
  await app.top.getByText('请选择回访时间').click()
  await app.tap('确认')
  await app.tap('保存')
}

const ways: [string, Canvass, (app: App) => Promise<unknown>, object, back?: (app: App) => Promise<unknown>][] = [
  ['a remark, from a ballot', votes, (app) => app.top.getByLabel('拜访备注').fill('周六再来'), { visitRemark: '周六再来' }],
  ['a return visit, from a receipt by the back key', votes, agreeOnReturn, { appointContent: '补签授权委托书' }, (app) => app.pressBack()],
  ['a photo that is still being uploaded, from a survey', surveys, addPhoto, { visitImage: [expect.stringContaining('/visitImages/')] }],
  [
    'a tag, from the receipt of a survey',
    surveys,
    tapTag,
    { tagList: [{ code: '3' }] },
    (app) => app.top.getByRole('main').getByText('返回').click(),
  ],
]
for (const [name, canvass, enter, sent, back] of ways)
  test(`data entered about a visit can still be saved after the household has voted: ${name}`, async ({ app, page }) => {
    await openVisit(app, canvass, !!back)
    await enter(app)
    await handIn(app, canvass)
    if (back) await expect(app.title).toHaveText('提交成功')
    await back?.(app)
    await expect.poll(() => app.route()).toBe(canvass.form)
    await expect(app.top.getByText(notSaved)).toBeVisible()
    await expect(app.top.getByRole('button', { name: '已领已投' })).toHaveAttribute('aria-pressed', 'true')
    const code = app.top.getByRole('textbox', { name: canvass.code })
    await expect(code).toHaveValue(/^[A-X]\d{5}$/)
    const joinCode = await code.inputValue()
    await expect(app.top.getByText('上传中')).toBeHidden()
    await app.pressBack()
    await expect(app.top.getByText(question)).toBeVisible()
    await app.pressBack()
    await expect(app.top.getByText(question)).toBeHidden()
    // The server has stored a visit together with the ballot or the answers. The app must not take this visit for the visit whose
    // request gets lost now.
    await page.route(`**${canvass.savePath}`, (call) => call.abort(), { times: 1 })
    await app.tap(canvass.save)
    await app.saidUnanswered()
    await app.tap(canvass.save)
    await expect(page.getByText('提交成功')).toBeVisible()
    await expect(app.top.locator('.house-facts')).toContainText(joinCode)
    expect((await app.requests(canvass.savePath)).map(({ body }) => body)).toMatchObject([{ visitResult: 100, joinCode, ...sent }])
  })

for (const [name, canvass] of Object.entries({ votes, surveys }))
  test(`tags noted at an earlier visit don't lead back to the visit form: ${name}`, async ({ app }) => {
    await openVisit(app, canvass)
    await tapTag(app)
    await app.tap('非自住')
    await app.tap(canvass.save)
    await expect(app.top.locator('.house-facts')).toBeVisible()
    await app.tap('更新拜访记录')
    await expect(app.top.getByRole('button', { name: '周末在家' })).toHaveAttribute('aria-pressed', 'true')
    await handIn(app, canvass)
    await expect(app.top.locator('.house-facts')).toContainText(/已领已投|已填写/)
    expect(await app.requests(canvass.savePath)).toHaveLength(1)
  })

test('the arrow drops an unsaved visit only if the user agrees, also without a network', async ({ app, page }) => {
  await openVisit(app, votes)
  await tapTag(app)
  await handIn(app, votes)
  await expect(app.top.getByText(notSaved)).toBeVisible()
  await app.allLoaded()
  await page.context().setOffline(true)
  await app.tap('返回')
  await expect(app.top.getByText(question)).toBeVisible()
  await app.tap('直接退出')
  await expect(app.top.locator('.house-facts')).toBeVisible()
  expect(await app.requests(votes.savePath)).toEqual([])
})

test('while a visit is being saved after a survey, the back key asks nothing', async ({ app }) => {
  await openVisit(app, surveys)
  await tapTag(app)
  await handIn(app, surveys)
  await expect(app.top.getByText(notSaved)).toBeVisible()
  await app.next({ path: surveys.savePath, hold: true })
  await app.tap(surveys.save)
  await expect.poll(() => app.requests(surveys.savePath)).toHaveLength(1)
  await app.pressBack()
  await expect(app.top.locator('.house-facts')).toBeVisible()
  await app.release()
})
