/*
 * Enters, corrects and looks up the questionnaires of households through the pages, and checks the
 * outcome both on the page and in what the server stored. The stored results are read by a direct
 * request that bypasses the pages. Held uploads, lost responses and error codes are queued before
 * the action that meets them. The correction starts from the result that participant 70001 already
 * has, while 70002 is the household for which answers are entered.
 */
import { type App, expect, test } from './support'

const pages = '/pages/workspace/wj'
const partakers = `${pages}/partaker/index?key=WQ2001`
const record = '/wj/project/recording'
const upload = '/oss/upload'

/**
 * A string as `name` matches part of a heading, so a few characters of the question are enough to
 * find its card.
 */
const question = (app: App, title: string) => app.top.locator('.card').filter({ has: app.page.getByRole('heading', { name: title }) })
const household = (app: App, house: string) => app.top.locator('.card').filter({ hasText: house })
const enterFor = (app: App, house: string) => household(app, house).getByRole('button', { name: '录入' }).click()
const enterCode = (app: App, code: string) => app.top.getByRole('textbox', { name: '投票码', exact: true }).fill(code)

interface Result {
  resultId: number
  voteCode: string
  formItemInfos: { formItemId: number; formItemValue: unknown; formItemText: unknown }[]
}

/**
 * Reads the stored results past the pages, with the token that the app keeps, so a login has to
 * come first.
 */
async function results(app: App, partakerId: number): Promise<Result[]> {
  const answer = await fetch(`${app.server}/wj/project/result/detail`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', 'X-Token': await app.stored('token') },
    body: JSON.stringify({ partakerId }),
  })
  return (await answer.json()).data
}

test("a household's questionnaire is entered under a code; it waits for uploads, and a lost response leads to no second questionnaire", async ({
  app,
  page,
}) => {
  test.slow()
  await app.login(undefined, `/#${partakers}`)
  await enterFor(app, '1幢1单元102室')
  await expect(app.top.locator('.app-page__person')).toHaveText(/.｜1幢1单元102室$/)
  await question(app, '是否满意').getByPlaceholder('请输入内容').fill('电梯除外都好')
  await question(app, '优先改善').getByText('绿化养护').click()
  await question(app, '优先改善').getByText('电梯维保与更新').click()
  const other = question(app, '优先改善').getByRole('checkbox', { name: '其他' })
  const otherText = question(app, '优先改善').getByPlaceholder('请输入内容')
  // An emptied text takes back the tick that came with the typing, but no tick of the user.
  await otherText.fill('地')
  await expect(other).toBeChecked()
  await otherText.fill('')
  await expect(other).not.toBeChecked()
  // This tick is the user's own, so typing and emptying the text must leave it. The next click
  // removes it and typing sets it again. After the user has removed that one too, a change from
  // one text to another must not bring it back.
  await other.click()
  await otherText.fill('地')
  await otherText.fill('')
  await expect(other).toBeChecked()
  await other.click()
  await otherText.fill('地库积水')
  await other.click()
  await otherText.fill('积水')
  await expect(other).not.toBeChecked()
  await otherText.fill('地库积水')
  await question(app, '什么渠道').getByRole('button').click()
  await page.getByText('楼栋微信群').click()
  await question(app, '接听电话的时间').getByRole('button').click()
  await app.tap('确认')

  await app.next({ path: upload, hold: true })
  // The listener is set before the taps that open the chooser, and `once` keeps it from also
  // answering the later choice of documents.
  page.once('filechooser', (chooser) => chooser.setFiles('public/static/images/photos/vote-success.png'))
  await app.tap('添加照片')
  await page.getByText('从相册选择').click()
  // Waits until the upload has reached the server, where it is held; otherwise 确定 could come
  // before it has begun.
  await expect.poll(() => app.requests(upload)).toHaveLength(1)
  await app.tap('确定')
  await expect(page.getByText('请等待图片上传完成')).toBeVisible()
  await app.release()
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  page.once('filechooser', (chooser) =>
    chooser.setFiles(['一', '二', '三'].map((name) => ({ name: `说明${name}.txt`, mimeType: 'text/plain', buffer: Buffer.from(name) }))),
  )
  await app.tap('点击上传')
  await expect(app.top.getByText('说明三.txt')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '点击上传' })).toHaveCount(0)

  await app.top.getByText('发送投票码短信').click()
  await app.tap('确定')
  await app.tap('提交')
  await expect(page.getByText('投票码不能为空')).toBeVisible()
  await enterCode(app, 'k10086')
  await app.tap('提交')
  await expect(page.getByText('请输入正确的投票码')).toBeVisible()
  await app.tap('取消')
  // Tapped again because 取消 drops the choice: had it been kept, this tap would switch the SMS back
  // on, and the body below has `isSend: false`.
  await app.top.getByText('发送投票码短信').click()
  await app.tap('确定')
  await enterCode(app, 'wa10086')
  // The server stores the questionnaire but its response is lost. The app must still report
  // success without sending the record again, which the empty `more` shows.
  await app.next({ path: record, drop: true })
  await app.tap('提交')
  await expect(page.getByText('录入成功')).toBeVisible()

  await expect(household(app, '1幢1单元102室')).toContainText('WA10086')
  await expect(household(app, '1幢1单元102室')).toContainText('已填写')
  const [sent, ...more] = await app.requests(record)
  expect(more).toEqual([])
  expect(sent!.body).toMatchObject({ partakerId: '70002', voteCode: 'WA10086', isSend: false, visitType: null, visitResult: null })
  const [stored] = await results(app, 70002)
  const valueOf = (id: number) => stored!.formItemInfos.find(({ formItemId }) => formItemId === id)!.formItemValue
  // A chosen option is stored as its number, or as the text typed in its place, as with 502. The
  // list of 507 mixes both, and its numbers aren't sorted: 4 stands before 1.
  expect([502, 504, 507, 508].map(valueOf)).toEqual(['电梯除外都好', 0, [4, 1, '地库积水'], 2])
  expect(valueOf(517)).toMatch(/^\d\d:\d\d:\d\d$/)
  expect(JSON.parse(valueOf(510) as string)).toHaveLength(1)
  expect(JSON.parse(valueOf(511) as string).map(({ fileName }: { fileName: string }) => fileName)).toEqual([
    '说明一.txt',
    '说明二.txt',
    '说明三.txt',
  ])
})

test("a description that loads late doesn't disturb the typing below it", async ({ app }) => {
  await app.login()
  await app.next({ path: '/wj/project/info', hold: true })
  await app.open(`${pages}/write/index?id=70002&key=WQ2001`)
  const other = question(app, '是否满意').getByPlaceholder('请输入内容')
  await other.fill('电梯除外')
  // The typing is done while the description is still held, so its arrival adds content above a
  // focused field.
  await app.release()
  await expect(app.top.locator('.rich-text')).toBeVisible()
  await expect(other).toBeFocused()
  await expect(other).toHaveValue('电梯除外')
})

test("a correction changes a single answer and keeps the remaining answers and the signature; a result that failed to load can't be sent", async ({
  app,
  page,
}) => {
  await app.login()
  const before = (await results(app, 70001))[0]
  const edit = `${pages}/write/edit/index?key=WQ2001&id=${before.resultId}`
  const button = app.top.getByRole('button', { name: '确定', exact: true })
  // Either request can fail, the one for the answers or the one for the questions, and in both
  // cases the form must not offer sending.
  for (const path of ['/wj/project/result/detail', '/wj/project/item/list']) {
    await app.next({ path, code: '9999', msg: '服务繁忙' })
    await app.open(edit)
    await expect(app.top.getByText('服务繁忙')).toBeVisible()
    await expect(button).toHaveCount(0)
    await app.pressBack()
  }
  await app.next({ path: '/wj/project/item/list', status: 500 })
  await app.open(edit)
  await app.tap('重新加载')
  await question(app, '怎么称呼您').getByRole('textbox').fill('欧阳女士')
  await button.click()
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect.poll(() => app.route()).not.toContain('edit')

  const after = (await results(app, 70001))[0]
  // Keyed by item, so the order of the answers doesn't matter and a single one can be replaced in
  // the expected object.
  const byItem = ({ formItemInfos }: Result) =>
    Object.fromEntries(formItemInfos.map(({ formItemId, formItemValue, formItemText }) => [formItemId, [formItemValue, formItemText]]))
  // Without this line the comparison below would also pass if 518 had been missing from the start.
  expect(byItem(before)).toHaveProperty('518')
  expect(byItem(after)).toEqual({ ...byItem(before), 514: ['欧阳女士', '欧阳女士'] })
})

test("a file can be added to an answer whose stored files can't be read", async ({ app, page }) => {
  await app.login()
  const [before] = await results(app, 70001)
  // A bare file name isn't JSON, unlike the file answers stored by the form, so parsing it fails.
  // The old name must still be shown beside the new file.
  const formItemInfos = [{ formItemId: 511, formItemValue: 'a1.pdf', formItemText: ['http://files/a1.pdf'] }]
  await app.next({ path: '/wj/project/result/detail', body: { code: '0000', data: [{ ...before, formItemInfos }] } })
  await app.open(`${pages}/write/edit/index?key=WQ2001&id=${before!.resultId}`)
  page.once('filechooser', (chooser) => chooser.setFiles({ name: '说明.txt', mimeType: 'text/plain', buffer: Buffer.from('一') }))
  await app.tap('点击上传')
  await expect(app.top.getByText('说明.txt')).toBeVisible()
  await expect(app.top.getByText('a1.pdf')).toBeVisible()
})

test('at the door the code comes from the server, after a failure with a second request, and the visit is completed with this code', async ({
  app,
  page,
}) => {
  await app.login(undefined, `/#${partakers}`)
  await expect(household(app, '1幢1单元102室')).toBeVisible()
  // Puts the household where `app.stored('partakerBaseInfo')` reads it at the end. Its `id` and
  // `houseId` must survive there while the status and the code are added.
  await page.evaluate(() =>
    localStorage.setItem('corvane:partakerBaseInfo', JSON.stringify({ form: 'questionnaire', household: { id: 70002, houseId: 1 } })),
  )
  await app.open(`${pages}/offline/visit/update?key=WQ2001`)
  // Both failures are used up by the time the first 确定 has shown its message, so the second 确定
  // gets a code.
  await app.next({ path: '/wj/offline/code/get', times: 2, code: '9999', msg: '服务繁忙' })
  // On a terminal the form offers no SMS.
  await page.evaluate(() => void Object.assign(window.phone, { kind: 'pda' }))
  await app.open(`${pages}/write/index?id=70002&key=WQ2001&type=3`)
  await app.tap('确定')
  await expect(app.top.getByText('发送投票码短信')).toHaveCount(0)
  await expect(page.getByText('投票码不能为空')).toBeVisible()
  await app.tap('确定')
  const words = app.top.getByText(/本次投票码为【WA\d{6}】，是否提交本次填写内容？/)
  // The code isn't known beforehand, so the test takes it from the dialog and expects the same one
  // in the list, the request and the stored household.
  const [code] = (await words.innerText()).match(/WA\d+/)!
  await app.tap('提交')
  await expect.poll(() => app.route()).toBe('pages/workspace/wj/partaker/index')
  await expect(household(app, '1幢1单元102室')).toContainText(code)
  expect((await app.requests(record))[0].body).toMatchObject({ visitType: 3, visitResult: 100, voteCode: code })
  expect((await app.stored('partakerBaseInfo')).household).toEqual({
    id: 70002,
    houseId: 1,
    voteStatus: 4,
    voteStatusText: '已填写',
    bgColor: '#daf9e3',
    voteCode: code,
  })
})

test('participants are found by code and status; a user without the right to enter answers gets a message', async ({ app, page }) => {
  await app.login('13800000006', `/#${partakers}`)
  await page.evaluate(() => void (window.phone.scan = 'WB316030'))
  await app.tap('扫码')
  await expect(household(app, '1幢1单元301室')).toContainText('已领取未填写')
  await expect(app.top.locator('.card')).toHaveCount(1)
  await app.tap('筛选')
  // The household's status is 已领取未填写, so this filter excludes it. `exact` is needed, since 未填写 is
  // also part of that longer status.
  await page.getByText('未填写', { exact: true }).click()
  await expect(app.top.getByText('项目列表为空')).toBeVisible()
  await app.tap('筛选')
  await page.getByText('全部', { exact: true }).click()
  await enterFor(app, '1幢1单元301室')
  await expect(page.getByText('无权限')).toBeVisible()
})
