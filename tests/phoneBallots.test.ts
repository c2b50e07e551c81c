import { type App, expect, test } from './support'

const castPath = '/vote/party/userVoiceOffLineVote.do'
const codePath = '/vote/base/getRandOffLineCode.do'
const entry = '/pages/workspace/vote/result/vote/vote?subjectCode=VS1001&subjectInsId=1001&voterId=8103&title=傅清和&phoneNum=13800007712/0571-88000268'

const question = (app: App, name: string) => app.top.locator('.vote-question').filter({ hasText: name })
const say = (app: App, name: string, text: string) => question(app, name).getByRole('button', { name: text, exact: true })

/** Says what every question wants to hear. */
async function fillIn(app: App) {
  await say(app, '选聘物业服务企业', '赞同').first().click()
  await say(app, '专项维修资金', '赞同').click()
  await say(app, '业主委员会委员', '从多').click()
}

test('a ballot is checked, submitted once under a typed code, and bound to its voter', async ({ app, page }) => {
  await app.login()
  await app.open(entry)
  await say(app, '选聘物业服务企业', '赞同').first().click()
  await say(app, '选聘物业服务企业', '赞同').click()
  await expect(page.getByText('该议题您最多能投1票赞同票！')).toBeVisible()
  await say(app, '业主委员会委员', '赞同').first().click()
  await app.tap('提交')
  await expect(app.top.getByText('《选举第四届业主委员会委员》超过了最大赞同数，请修改')).toBeVisible()
  await app.tap('知道了')
  await say(app, '业主委员会委员', '从多').click()
  await app.tap('提交')
  await expect(app.top.getByText(/必须全部作出表态，请修改/)).toBeVisible()
  await app.tap('返回修改')
  await say(app, '专项维修资金', '赞同').click()

  await app.top.getByText('发送投票码短信').click()
  await app.tap('提交')
  const submit = app.top.getByRole('dialog').getByRole('button', { name: '提交', exact: true })
  await submit.click()
  await expect(page.getByText('请先输入投票码')).toBeVisible()
  await page.evaluate(() => void (window.phone.scan = 'K20317'))
  await app.tap('扫码')
  await expect(app.top.getByPlaceholder('请输入投票码')).toHaveValue('K20317')
  await submit.click()
  await expect(page.getByText('投票码K20317已被使用')).toBeVisible()
  await app.top.getByPlaceholder('请输入投票码').fill('C70001')
  await submit.dblclick()
  await expect(page.getByText('录入成功')).toBeVisible()
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/index')

  const cast = await app.requests(castPath)
  expect(cast.map(({ body }) => body)).toMatchObject([{ subjectId: '1001', voterId: '8103', voteCode: 'C70001', voteChannel: 2, attachment: 'APP', voiceUrl: '' }])
  expect(JSON.parse(String(cast[0]!.body.userVoteInfos))[1]).toMatchObject({ corporalWish: 2, chioceLst: [{ choiceStatus: 4 }, {}, {}, {}] })
  await expect.poll(async () => (await app.requests('/ballot/voter/code/send')).map(({ body }) => body)).toMatchObject([{ billId: '13800007712', voteCode: 'C70001' }])
  await app.open('/pages/workspace/vote/result/detail/detail?id=1001&voterId=8103&voterInfo=傅清和')
  await expect(app.card('C70001(上门)')).toContainText('1、杭州和润物业服务有限公司赞同')
})

test("an owner's card gets its code from the server; without one nothing is sent", async ({ app, page }) => {
  await app.login()
  await app.open(entry)
  await fillIn(app)
  await app.next({ path: codePath, times: 2, body: { code: '0000', data: null } })
  await app.top.getByRole('tab', { name: '业主卡' }).click()
  await expect(page.getByText('获取投票码失败')).toBeVisible()
  await app.tap('提交')
  const dialog = app.top.getByRole('dialog')
  await expect(dialog.getByText('自动生成')).toHaveAttribute('aria-pressed', 'true')
  await expect.poll(() => app.requests(codePath)).toHaveLength(2)
  await dialog.getByRole('button', { name: '提交', exact: true }).click()
  await expect(dialog.getByText(/^[A-Z]\d{5}$/)).toBeVisible()
  expect(await app.requests(castPath)).toEqual([])
  await dialog.getByRole('button', { name: '提交', exact: true }).click()
  await expect(page.getByText('录入成功')).toBeVisible()
  expect((await app.requests(castPath)).map(({ body }) => body)).toMatchObject([{ voteChannel: 5, voteCode: expect.stringMatching(/^[A-Z]\d{5}$/) }])

  // The next ballot of this vote begins where the last one ended.
  await app.open(entry)
  await expect(app.top.getByRole('tab', { name: '业主卡' })).toHaveAttribute('aria-selected', 'true')
})

test('a ballot that did not come is no vote, and one whose answer got lost is not sent again', async ({ app, page }) => {
  await app.login()
  await app.next({ path: '/vote/base/getActivityData.do', status: 500 })
  await app.open(entry)
  await expect(app.top.getByText('重新加载')).toBeVisible()
  await expect(app.top.getByText('提交')).toHaveCount(0)
  await app.tap('重新加载')
  await fillIn(app)
  await app.tap('提交')
  await app.top.getByPlaceholder('请输入投票码').fill('C70002')
  await app.next({ path: castPath, drop: true })
  await app.top.getByRole('dialog').getByRole('button', { name: '提交', exact: true }).click()
  await expect(page.getByText('录入成功')).toBeVisible()
  expect(await app.requests(castPath)).toHaveLength(1)
})
