/*
 * Plays the work of an operator who calls owners from a list, notes the result, fills in the
 * ballot during the call and saves both. The helpers cover the usual path from the list to the
 * ballot, and `bodies` shows what reached the server. Many tests make a response fail or get lost
 * at one step: the page must then neither ring nor record twice, and must choose rightly between
 * keeping and renewing the code of a ballot. The presets have to be in place before the taps that
 * use them.
 */
import { habits } from './habits'
import { type App, expect, test } from './support'

const list = '/pages/workspace/voice/assign/index?projectKey=VS1201'
const ring = '/ballot/visit/call/syh'
const saved = '/vote/party/modifyCallVisitInfo.do'

/**
 * Keeps the order of the requests. Tests rely on it when they take the first body as the refused
 * attempt and the second as the repeated one.
 */
const bodies = async (app: App, path: string) => (await app.requests(path)).map(({ body }) => body)

/** Sets the clock to a quarter past ten: owners may be called at certain hours only. */
test.beforeEach(({ page }) => page.clock.install({ time: new Date().setHours(10, 15) }))

async function search(app: App, name: string) {
  await app.top.getByRole('searchbox').fill(name)
  await app.top.getByRole('searchbox').press('Enter')
}

/** Removes the filter of the list, which at first shows only owners without a call. */
async function listEverybody(app: App) {
  const filter = app.top.getByRole('button', { name: '筛选' })
  // The class marks a filter that differs from the initial one. Checking that it's missing first
  // gives the check at the end its meaning.
  await expect(filter).not.toHaveClass(/text-primary/)
  await filter.click()
  await app.tap('全部')
  await app.tap('确定')
  await expect(filter).toHaveClass(/text-primary/)
}

/**
 * Opens the list with its initial filter, so this finds an owner without a call only. Waiting for
 * the title makes sure that later taps meet the call page and not the list.
 */
async function openOwner(app: App, name: string) {
  await app.open(list)
  await search(app, name)
  await app.card(name).click()
  await expect(app.title).toHaveText('拨打')
}

async function chooseResult(app: App, result: RegExp) {
  await app.top.getByRole('button', { name: /^拨打结果/ }).click()
  await app.top.getByRole('button', { name: result }).last().click()
}

/** Submits a ballot in which some questions have no answer. */
async function submitBallot(app: App) {
  await app.tap('提交')
  await app.tap('确定提交')
}

test('an owner is called from the list, and votes by phone', async ({ app, page }) => {
  await app.login()
  await openOwner(app, '赵梓萱')
  await app.tap('确定')
  await expect(page.getByText('请先进行拨打')).toBeVisible()
  // The list of earlier calls and the look-up after a lost response share one request.
  expect(await app.requests('/ballot/call/voter/visit/list')).toHaveLength(1)
  // The double click must ring the owner once: the comparison below fails if a second request is
  // recorded.
  await app.top.getByRole('button', { name: '拨打138****1169' }).dblclick()
  await expect(app.top.getByText('拨打中，注意接听...')).toBeVisible()
  // The button shows a masked number, yet the request has to carry the full one.
  expect(await bodies(app, ring)).toMatchObject([{ calledPhone: '13810001169', callerPhone: '13800000001' }])

  // The operator's own phone rings: the typed text stays.
  await app.top.getByLabel('备注信息').fill('下午在家')
  // Leaving and returning are simulated by the flag `away`. `void` keeps the callback from handing
  // the assigned value back to the test.
  await page.evaluate(() => void (window.phone.away = true))
  await page.evaluate(() => void (window.phone.away = false))
  await chooseResult(app, /^已投票$/)
  // The result 已投票 can't be saved without a submitted ballot.
  await app.tap('确定')
  await expect(page.getByText('还未填写投票内容，无法保存')).toBeVisible()

  // A ballot that fails to load doesn't count as filled in.
  await app.next({ path: '/vote/base/getActivityData.do', code: '9999', msg: '服务繁忙' })
  await app.tap('去投票')
  await app.tap('重新加载')
  await app.top.locator('.vote-question').first().getByRole('button', { name: '赞同' }).last().click()
  const closingTime = app.top.locator('.vote-question').filter({ hasText: '小区东门夜间关闭时间' })
  // One approval more than the question allows. The page accepts the tap and complains on
  // submission.
  await closingTime.getByRole('button', { name: '赞同' }).first().click()
  await app.tap('提交')
  await expect(app.top.getByText('《小区东门夜间关闭时间》超过了最大赞同数，请修改')).toBeVisible()
  await app.tap('知道了')
  // With its approval withdrawn the question counts as unanswered again, which is why it heads the
  // list in the next message.
  await closingTime.getByRole('button', { name: '取消赞同' }).click()
  await app.top.locator('.vote-question').nth(1).getByRole('button', { name: '从多' }).click()
  await app.tap('提交')
  await expect(app.top.getByText(/^《小区东门夜间关闭时间》《选举第四届业主委员会委员》.*还未作出表态$/)).toBeVisible()
  await app.tap('返回修改')
  await submitBallot(app)
  await expect(app.top.getByRole('button', { name: '已填写' })).toBeVisible()
  // The note about a wrong number disappears once another result is chosen.
  await chooseResult(app, /^号码错误/)
  // The note is appended to the typed text after a semicolon. The remark that is finally sent is
  // 下午在家 alone, so removing the note must leave the user's own words untouched.
  await expect(app.top.getByLabel('备注信息')).toHaveValue('下午在家;号码错误【138****1169】')
  await app.tap('去投票')
  // Submitting the ballot also sets the result to 已投票. No result is chosen after 号码错误, but the
  // question before saving already names the new one.
  await submitBallot(app)
  await app.top.getByRole('button', { name: '确定', exact: true }).click()
  await expect(app.top.getByText('当前拨打结果为：已投票，确认提交吗？')).toBeVisible()
  // The server refuses the code of the ballot as used. The page must take a new code for the next
  // attempt, or the user could never save.
  await app.next({ path: saved, code: '9999', msg: '投票码已被使用' })
  await app.top.getByRole('dialog').getByRole('button').last().click()
  await expect(page.getByText('投票码已被使用')).toBeVisible()
  await app.top.getByRole('button', { name: '确定', exact: true }).click()
  await app.top.getByRole('dialog').getByRole('button').last().click()
  await expect(page.getByText('保存成功')).toBeVisible()

  await expect.poll(() => app.route()).toBe('pages/workspace/voice/assign/index')
  // The progress counts this call: 12 of 41 owners were done before.
  await expect(app.top.getByText('13/41')).toBeVisible()
  const [refused, visit] = await bodies(app, saved)
  expect(visit.voteCode).not.toBe(refused.voteCode)
  // 306 is the value sent for 已投票.
  expect(visit).toMatchObject({ visitResult: 306, remark: '下午在家', voteOnlineFlag: 1, express: null })
  expect((visit.userVoteInfos as object[])[0]).toMatchObject({ corporalWish: 1, chioceLst: [{ choiceStatus: 1 }] })
  // The owner has a call now and no longer passes the initial filter, so the filter must go before
  // the card can be found.
  await listEverybody(app)
  await expect(app.card('赵梓萱')).toContainText('已投票')
})

test('after a call to one of the first twenty owners the list still loads all the others', async ({ app }) => {
  await app.login()
  await app.open(list)
  const owners = app.top.locator('.paged-list').getByRole('heading')
  // The list loads in portions, and the first has twenty owners.
  await expect(owners).toHaveCount(20)
  await owners.first().click()
  // The 1 at the end of the pattern limits it to buttons with a phone number; 拨打结果 doesn't match.
  await app.top
    .getByRole('button', { name: /^拨打1/ })
    .first()
    .click()
  await chooseResult(app, /^已通知/)
  await app.tap('确定')
  await app.top.getByRole('dialog').getByRole('button').last().click()
  await expect(app.top.getByText('13/41')).toBeVisible()
  await owners.last().scrollIntoViewIfNeeded()
  // 41 owners less the 12 already called make 29. After this call 28 are left on the server, so a
  // second portion that starts after twenty would bring 8 and skip an owner. The called owner
  // stays in the list, and the other 28 must all appear.
  await expect(owners).toHaveCount(29)
})

test("of two numbers that look alike only the called one is noted as wrong; the office corrects and audits the owner's data", async ({
  app,
  page,
}) => {
  await app.login()
  await openOwner(app, '程以宁')
  // Both 13800007751 and 13816807751 are masked to this text, so the page can't tell them apart by
  // what it shows.
  const numbers = app.top.getByRole('button', { name: '拨打138****7751' })
  await numbers.last().click()
  // Exactly one line may be marked as ringing, though two lines show the same number.
  await expect(app.top.locator('li').filter({ hasText: '拨打中' })).toHaveCount(1)
  expect(await bodies(app, ring)).toMatchObject([{ calledPhone: '13816807751' }])
  await app.tap('去投票')
  const ballot = app.top.locator('.vote-question').first()
  await ballot.getByRole('button', { name: '赞同' }).last().click()
  await expect(ballot.getByRole('button', { name: '取消' })).toBeVisible()
  const lastQuestion = app.top.locator('.vote-question').last()
  // The ballot is left at its last question and must open there again.
  await lastQuestion.scrollIntoViewIfNeeded()
  await app.pressBack()
  await expect(lastQuestion).toBeHidden()
  await app.tap('去投票')
  await expect(lastQuestion).toBeInViewport()
  await app.pressBack()
  await chooseResult(app, /^号码错误/)
  await expect(app.top.getByLabel('备注信息')).toHaveValue('号码错误【138****7751】')
  // The open result belongs to the called number, so another call has to wait until it's saved.
  await numbers.first().click()
  await expect(page.getByText('请先提交上一个号码的拨打结果')).toBeVisible()
  await app.tap('确定')
  await app.top.getByRole('dialog').getByRole('button').last().click()
  // The owner has a further number, so the page stays here after saving instead of going back to
  // the list.
  await expect(page.getByText('当前业主有多个号码，如无需拨打可以返回到拨打列表页面')).toBeVisible()
  await expect(app.top.getByText('备注：号码错误【138****7751】')).toBeVisible()
  // Remark, result and ballot are reset for the next call.
  await expect(app.top.getByLabel('备注信息')).toHaveValue('')
  await expect(app.top.getByRole('button', { name: /^拨打结果/ })).toContainText('未接通')
  await app.tap('去投票')
  await expect(ballot).toBeInViewport()
  await expect(ballot.getByRole('button', { name: '赞同' }).last()).toBeVisible()
  await expect(ballot.getByRole('button', { name: '取消' })).toHaveCount(0)
  await app.pressBack()
  await numbers.first().click()
  // The first ring was recorded earlier in this test, so the second call makes two. The poll waits
  // for its request.
  await expect.poll(async () => (await bodies(app, ring)).length).toBe(2)

  await app.tap('信息变更')
  const phones = app.top.getByLabel(/^手机号码/)
  // The owner has two known numbers, so the third masked entry has none to stand for, and the
  // input is refused.
  await phones.fill('138****7751/138****7751/138****7751')
  const dialog = app.top.getByRole('dialog').filter({ hasText: '业主信息变更' })
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('业主电话信息不正确，无法提交')).toBeVisible()
  await phones.fill('138****7751/13900000002')
  await app.top.getByLabel(/^业主姓名/).fill('程以宁/方圆')
  await dialog.getByRole('button', { name: '确定' }).click()
  await app.tap('提交')
  await expect(page.getByText('修改成功')).toBeVisible()
  // The slash separates the entries. The remaining masked number is sent in full as 13800007751,
  // the first of the two that look alike, and the new one as typed.
  expect(await bodies(app, '/crm/dm/cs/owner/change')).toMatchObject([
    { phoneNums: ['13800007751', '13900000002'], ownerNames: ['程以宁', '方圆'] },
  ])
  await expect(app.top.getByText('信息变更').nth(1)).toBeVisible()

  await app.open('/pages/workspace/manage/owner/applyCheck/index?communityId=3031&name=翠湖雅集')
  // The new number identifies the card of this request among those to be audited.
  await app.top.locator('.card').filter({ hasText: '13900000002' }).click()
  await app.tap('通过')
  await app.tap('确认')
  await expect(page.getByText('审核完成')).toBeVisible()
  await app.open(list)
  // The owner has been called, so the initial filter would hide the card. Finding it by the new
  // name shows that the audited change has reached the list.
  await listEverybody(app)
  await search(app, '方圆')
  await expect(app.card('程以宁/方圆')).toBeVisible()
})

test('a wrong number whose response got lost is noted once, and the next number can be called', async ({ app, page }) => {
  await app.login()
  await openOwner(app, '赵梓萱')
  await app.tap('拨打138****1169')
  await app.top.getByText('拨打中，注意接听...').waitFor()
  await chooseResult(app, /^号码错误/)
  // The server records the call although its response is lost. The page must find that record and
  // go on as after a normal save.
  await app.next({ path: saved, drop: true })
  await app.tap('确定')
  await app.top.getByRole('dialog').getByRole('button').last().click()
  await expect(page.getByText('当前业主有多个号码，如无需拨打可以返回到拨打列表页面')).toBeVisible()
  await expect(app.top.getByText('备注：号码错误【138****1169】')).toHaveCount(1)
  // One request and one note prove that the page looked the outcome up instead of sending the
  // summary again.
  expect(await app.requests(saved)).toHaveLength(1)
})

test('a call whose response got lost can be recorded', async ({ app, page }) => {
  await app.login()
  await openOwner(app, '赵梓萱')
  // The first load of the earlier calls has to be finished before the route below aborts that
  // request, so that it hits the look-up alone.
  await app.allLoaded()
  await app.next({ path: ring, drop: true })
  // With the ring's response lost and the look-up aborted, the page can't learn whether the phone
  // rang. The star at the end of the pattern covers a query string.
  await page.route('**/ballot/call/voter/visit/list*', (call) => call.abort())
  await app.tap('拨打138****1169')
  await app.saidUnanswered()
  await expect(app.top.getByText('拨打中，注意接听...')).toBeHidden()
  await page.unroute('**/ballot/call/voter/visit/list*')
  // The user knows better than the page whether there was a call, so the result can be saved
  // without ringing again.
  await app.tap('确定')
  await app.top.getByRole('dialog').getByRole('button').last().click()
  await expect(page.getByText('保存成功')).toBeVisible()
  expect(await app.requests(ring)).toHaveLength(1)
})

/** Fills in a ballot while the owner is on the phone. Returns the taps that save the call. */
async function voteByPhone(app: App) {
  await app.login()
  await openOwner(app, '赵梓萱')
  await app.tap('拨打138****1169')
  await app.top.getByText('拨打中，注意接听...').waitFor()
  await app.tap('去投票')
  await app.top.locator('.vote-question').first().getByRole('button', { name: '赞同' }).last().click()
  await submitBallot(app)
  // Handing the taps back instead of doing them lets a test preset failures between the ballot and
  // the saving, and save several times.
  return async () => {
    await app.top.getByRole('button', { name: '确定', exact: true }).click()
    await app.top.getByRole('dialog').getByRole('button').last().click()
  }
}

test('a ballot that changes after its submission must be submitted again', async ({ app, page }) => {
  const save = await voteByPhone(app)
  const filled = app.top.getByRole('button', { name: '已填写' })
  // Opening the ballot and leaving it unchanged keeps it submitted: the button still reads 已填写 for
  // the next tap.
  await filled.click()
  await app.pressBack()
  await filled.click()
  await app.top.locator('.vote-question').first().getByRole('button', { name: '反对' }).last().click()
  // This click near the upper edge leaves the ballot without submitting the changed answer, so the
  // button falls back to 去投票.
  await page.mouse.click(200, 20)
  await expect(app.top.getByRole('button', { name: '去投票' })).toBeVisible()
  await app.top.getByRole('button', { name: '确定', exact: true }).click()
  await expect(page.getByText('还未填写投票内容，无法保存')).toBeVisible()
  await app.tap('去投票')
  await submitBallot(app)
  await save()
  await expect(page.getByText('保存成功')).toBeVisible()
  const [visit] = await bodies(app, saved)
  // 2 stands for 反对, as 1 does for 赞同. The changed answer must be the one that is saved.
  expect(visit.userVoteInfos).toContainEqual(expect.objectContaining({ chioceLst: [expect.objectContaining({ choiceStatus: 2 })] }))
})

test('after a lost ballot whose code is refused, the next attempt uses another code', async ({ app, page }) => {
  const save = await voteByPhone(app)
  // An aborted request never reaches the server, unlike a dropped response. No ballot is recorded,
  // and the recorded requests start with the refused one.
  await page.route(`**${saved}`, (call) => call.abort(), { times: 1 })
  await save()
  await app.saidUnanswered()
  // The server answers that there is no ballot, once for each round of the loop.
  await app.next({ path: '/vote/party/getVoterVoteResult.do', body: { code: '0000', data: null }, times: 2 })
  await app.next({ path: saved, code: '9999', msg: '投票码已被使用' })
  for (const told of ['投票码已被使用', '保存成功']) {
    // In both rounds the page warns that the last submission may have succeeded and goes on after
    // the user confirms. The first round meets the refusal, the second saves with a new code.
    await save()
    await app.top.getByRole('dialog').filter({ hasText: '上次提交可能已成功' }).getByRole('button', { name: '确定' }).click()
    await expect(page.getByText(told)).toBeVisible()
  }
  const [refused, last] = await bodies(app, saved)
  expect(last.voteCode).not.toBe(refused.voteCode)
})

test('a ballot corrected after a lost response keeps its code, also if the server refuses the list of ballots', async ({ app, page }) => {
  const save = await voteByPhone(app)
  // Here the server has recorded the ballot, and the page doesn't know it.
  await app.next({ path: saved, drop: true })
  await app.next({ path: '/ballot/call/voter/visit/list', code: '9993', msg: '无查看权限', times: 2 })
  await save()
  await app.saidUnanswered()

  // The corrected remark makes the next submission differ from the recorded one.
  await app.top.getByLabel('备注信息').fill('下午在家')
  // The server refuses to tell whether there is a ballot. Unlike the answer that there is none,
  // this leaves the outcome open, so the refusal of the code must not lead to a new one.
  await app.next({ path: '/vote/party/getVoterVoteResult.do', code: '9993', msg: '无查看权限', times: 2 })
  // The lost submission counts as the first request, so the two refused attempts bring the total
  // to 2 and then 3.
  for (const count of [2, 3]) {
    await save()
    await expect.poll(() => app.requests(saved)).toHaveLength(count)
    await expect(page.getByText(/已投票，不能重复使用/)).toBeVisible()
  }
  // The preset refusals are used up. The page can now learn about the recorded ballot, and the
  // save goes through.
  await save()
  await expect(page.getByText('保存成功')).toBeVisible()
  // All submissions must share one code, since another code could record the same ballot a second
  // time.
  expect(new Set((await bodies(app, saved)).map(({ voteCode }) => voteCode)).size).toBe(1)
})

test('the chosen house stays after a correction; a message goes to the unmasked number', async ({ app, page }) => {
  await app.login()
  await app.open(list)
  await listEverybody(app)
  await search(app, '苏曼青')
  await app.card('苏曼青').click()
  await app.top.getByRole('button', { name: /^业主房号/ }).click()
  await app.tap('商铺A&B')
  await app.tap('信息变更')
  // The correction concerns another house than the one chosen on the page, so the two choices must
  // not be mixed up.
  await app.top.getByRole('dialog').getByText('5幢1单元101室').click()
  await app.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await app.tap('提交')
  await expect(page.getByText('修改成功')).toBeVisible()
  // The page loads the owner again after the correction. Without waiting for this second request,
  // the next check could pass on the old state.
  await expect.poll(async () => (await app.requests('/ballot/call/voter/info/get')).length).toBe(2)
  await expect(app.top.getByRole('button', { name: /^业主房号/ })).toContainText('商铺A&B')

  await app.top.getByRole('button', { name: '发短信给138****7701' }).click()
  await app.top.getByText(/纸质选票已寄出/).click()
  await app.top.locator('.sheet').getByRole('button', { name: '确定' }).click()
  await app.tap('发送')
  await expect(page.getByText('发送成功')).toBeVisible()
  // The button shows 138****7701, but the message must go to the full number.
  expect(await bodies(app, '/advice/notice/message/sms')).toMatchObject([{ billId: '13800007701', templateId: 5103, communityId: 3031 }])
})

test('without a caller number the page leads to the settings where the user chooses it', async ({ app }) => {
  await app.login('13800000002')
  await openOwner(app, '赵梓萱')
  await app.top.getByRole('dialog').getByRole('button').click()
  await expect(app.title).toHaveText('拨打设置')
  // Going back without choosing a number brings the question up again, so the user can't get past
  // it to a call.
  await app.pressBack()
  await expect(app.top.getByText('您还未设置外呼号码，是否要先去设置？')).toBeVisible()
})

habits('calls', {
  pages: [list, '/pages/workspace/voice/call/index?voterCode=VS1201-C303100016&projectKey=VS1201'],
  loads: [[list, '/ballot/call/voter/list', '赵梓萱']],
  changes: {
    'the summary of a call': {
      below: list,
      path: saved,
      // Starts on the list and goes through a whole call with the initial result, up to the
      // confirmation that sends the summary.
      async make(app) {
        await app.card('赵梓萱').click()
        await app.top.getByRole('button', { name: '拨打138****1169' }).click()
        await app.top.getByText('拨打中，注意接听...').waitFor()
        await app.tap('确定')
        await app.top.getByRole('dialog').getByRole('button').last().click()
      },
      // The list must ask for its progress at least a third time, which shows that it refreshes
      // after the summary is saved.
      shows: (app) => expect.poll(async () => (await app.requests('/ballot/call/progress/get')).length).toBeGreaterThan(2),
    },
  },
})
