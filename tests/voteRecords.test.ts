import { type App, expect, test } from './support'

const records = '/#/pages/workspace/vote/result/index?code=VS1201&communityId=3031'
const houses = '/pages/workspace/vote/offline/index?code=VS1201'
const house = '1幢1单元102室'

const lastBody = async (app: App, path: string) => (await app.requests(path)).pop()!.body
const topic = (app: App, title: string) => app.top.locator('.topic-item').filter({ hasText: title })

async function openTickets(app: App, name: string) {
  const search = app.top.getByPlaceholder('请输入房号/姓名/手机号码')
  await search.fill(name)
  await search.press('Enter')
  await expect(app.top.getByText('共 1 条')).toBeVisible()
  await app.top.getByText('表决票录入/查看').click()
}

async function fillBallot(app: App) {
  await topic(app, '电梯').getByText('赞同', { exact: true }).click()
  await topic(app, '选聘').getByText('弃权', { exact: true }).first().click()
  await app.tap('下一页')
  await topic(app, '夜间关闭').getByText('不关闭').click()
  await topic(app, '委员会委员').getByText('从多', { exact: true }).click()
  await app.tap('下一页')
  await topic(app, '公共收益').getByText('更新门禁与监控').click()
  await topic(app, '授权').getByText('从多', { exact: true }).click()
  await app.tap('下一步')
  // The voter may choose up to three uses of the income, but has chosen only one, so the ballot asks for a confirmation.
  await app.top.getByText('立即提交').click()
}

test('a new ticket gets its ballot and is deleted, and both lists of voters show the changes', async ({ app, page }) => {
  test.slow()
  await app.login(undefined, records)
  await openTickets(app, house)
  await expect(app.top.locator('.app-page__person')).toHaveText(new RegExp(`.｜${house}$`))
  await expect(app.top.getByText('暂无表决票')).toBeVisible()

  await app.tap('新增表决票')
  await app.tap('下一步')
  await app.tap('电话')
  await app.tap('提交')
  await expect(page.getByText('请输入投票码')).toBeVisible()
  await app.top.getByPlaceholder('请输入投票码').fill('P20001')
  await app.tap('提交')
  await app.tap('确定')
  await expect(app.top.getByText('提交成功')).toBeVisible()
  await app.tap('回到投票列表')
  await expect(app.title).toHaveText('共1张表决票')
  expect(await lastBody(app, '/poll/elector/join/code/bind')).toMatchObject({
    joinCode: 'P20001',
    status: 2,
    voteType: 3,
    basisFlag: false,
    visitRemark: '手工录入',
  })

  await app.tap('修改结果')
  // A ticket recorded by phone can't have a paper ballot that waits for the counting.
  await expect(app.top.getByText('已投票', { exact: true })).toBeVisible()
  await expect(app.top.getByText('已投待唱票')).toHaveCount(0)
  await app.tap('下一步')
  await expect(app.title).toHaveText('您正在修改表决票')
  await fillBallot(app)
  await expect(app.top.getByText('P20001')).toBeVisible()
  await app.tap('提交')
  await app.tap('确定')
  await expect(app.top.getByText('提交成功')).toBeVisible()
  // The ballot below has been submitted, so the back key skips it, too.
  await app.pressBack()
  await expect(app.title).toHaveText('共1张表决票')
  await app.tap('查看结果')
  await expect(app.top.locator('.filled-ballot li').filter({ hasText: '不关闭' })).toContainText('赞同')
  await app.pressBack()
  await app.pressBack()
  const elector = app.top.locator('.card').filter({ hasText: house })
  await expect(elector).toContainText('已投票')
  await expect(elector).toContainText('P20001')

  const openHouses = async () => {
    await app.open(houses)
    await app.top.getByPlaceholder('输入房号').fill(house)
    await app.top.getByPlaceholder('输入房号').press('Enter')
    await expect(app.top.locator('.card')).toHaveCount(1)
  }
  await openHouses()
  await expect(app.top.locator('.card')).toContainText('P20001')
  await app.pressBack()

  await app.top.getByText('表决票录入/查看').click()
  await app.tap('删除表决票')
  await app.tap('其他')
  await app.top.getByPlaceholder('请输入具体原因').fill('业主要求重投')
  await app.tap('表决票录入错误')
  await app.next({ path: '/poll/vote/record/page', hold: true })
  await app.tap('确认')
  await expect(app.top.getByText('暂无表决票')).toBeVisible()
  expect(await lastBody(app, '/poll/vote/record/clear')).toMatchObject({
    invalidType: 1,
    invalidReason: '业主要求重投',
    voucherImageUrlList: [],
  })
  await app.pressBack()
  // An overlay covers the rows while they load again, because they may still change.
  await expect(app.top.locator('.busy-layer__box')).toBeVisible()
  await app.release()
  await expect(elector).toContainText('未参会')
  await openHouses()
  await expect(app.top.locator('.card')).not.toContainText('P20001')
})

test('a ticket whose code is a number gets its ballot through its own channel', async ({ app, page }) => {
  const ticket = { code: 'T1', joinCode: 20001, status: 2, statusText: '参会票', voteType: 5, useThisVote: true }
  await app.login(undefined, records)
  await app.next({ path: '/poll/elector/join/record/list', body: { code: '0000', data: [ticket] }, times: 9 })
  await openTickets(app, house)
  await app.tap('修改结果')
  await app.tap('下一步')
  await fillBallot(app)
  await expect(app.top.getByRole('dialog')).toContainText('政府平台')
  await app.tap('提交')
  await app.tap('确定')
  await expect(page.getByText('提交成功')).toBeVisible()
  expect(await lastBody(app, '/poll/vote/exec/custom')).toMatchObject({ joinCode: 20001, voteType: 5, basisFlag: true })
})

test('each deletion starts without proofs, and waits for their upload', async ({ app, page }) => {
  await app.login(undefined, records)
  await openTickets(app, '2幢1单元102室')
  const deletion = (code: string) => app.top.locator('.card').filter({ hasText: code }).getByText('删除表决票').click()
  await deletion('K10342')
  await app.tap('其他')
  await app.top.getByPlaceholder('请输入具体原因').fill('重复')
  await app.next({ path: '/oss/upload', hold: true })
  page.once('filechooser', (chooser) => chooser.setFiles('public/static/images/photos/vote-success.png'))
  await app.tap('添加照片')
  await app.top.getByText('从相册选择').click()
  await expect(app.top.getByText('上传中')).toBeVisible()
  await app.tap('确认')
  await expect(page.getByText('请等待图片上传完成')).toBeVisible()
  await app.release()
  await expect(app.top.getByText('上传中')).toBeHidden()
  await app.tap('取消')
  await expect(app.top.getByText('删除确认')).toBeHidden()

  await deletion('K10343')
  await app.tap('确认')
  await expect(app.title).toHaveText('共4张表决票')
  const sent = await app.requests('/poll/vote/record/clear')
  expect(sent.map(({ body }) => body)).toMatchObject([{ invalidType: 2, invalidReason: '', voucherImageUrlList: [] }])
})

test('a ballot that failed to load can be loaded again, and a vote by phone is sent with its recording', async ({ app, page }) => {
  test.slow()
  await app.login(undefined, records)
  await openTickets(app, '1幢2单元101室')
  await app.next({ path: '/poll/vote/ticket/content/get', status: 500 })
  await app.tap('新增表决票')
  await app.tap('已投票')
  await app.tap('下一步')
  await expect(app.top.getByText('重新加载')).toBeVisible()
  await expect(app.top.getByText(/下一/)).toHaveCount(0)
  await app.tap('重新加载')
  await fillBallot(app)

  await app.tap('政府平台')
  await app.tap('手动录入')
  await expect(page.getByText('政府平台仅支持自动生成投票码')).toBeVisible()
  await app.tap('电话')
  page.once('filechooser', (chooser) => chooser.setFiles({ name: '回访.mp3', mimeType: 'audio/mpeg', buffer: Buffer.from('ID3') }))
  await app.tap('上传录音')
  await expect(app.top.getByText('回访.mp3')).toBeVisible()
  await app.tap('上门')
  await expect(app.top.getByText('回访.mp3')).toBeHidden()
  await app.tap('电话')
  await app.top.getByPlaceholder('请输入投票码').fill('P20002')
  const path = '/poll/vote/exec/custom'
  await app.next({ path, code: '2001', msg: '服务繁忙' })
  for (let time = 1; time <= 2; time++) {
    await app.tap('提交')
    await app.tap('确定')
    if (time === 1) await expect(page.getByText('服务繁忙')).toBeVisible()
  }
  await expect(app.top.getByText('提交成功')).toBeVisible()
  expect(await lastBody(app, path)).toMatchObject({
    joinCode: 'P20002',
    voteType: 3,
    smsAdvice: true,
    basisFlag: false,
    voiceUrl: expect.stringContaining('http'),
  })
})

test('the filter of the records applies once it is confirmed, and an owner is called from the detail', async ({ app }) => {
  const path = '/poll/vote/record/page'
  await app.login(undefined, records)
  await expect(app.top.getByText('共 45 条')).toBeVisible()
  expect(await lastBody(app, path)).toEqual({
    subjectCode: 'VS1201',
    search: '',
    joinCode: '',
    startDate: '',
    endDate: '',
    repeatVote: false,
    pageNo: 1,
    pageSize: 20,
  })
  const icon = app.top.getByRole('button', { name: '筛选' })
  await icon.click()
  await app.tap('已投票')
  // A second tap on the same choice keeps the choice.
  await app.tap('已投票')
  await app.tap('短信')
  // The icon shows the filter of the visible rows, which are still unfiltered.
  await expect(icon).not.toHaveClass(/text-primary/)
  await app.tap('确定')
  await expect(app.top.getByText('共 1 条')).toBeVisible()
  await expect(icon).toHaveClass(/text-primary/)
  expect(await lastBody(app, path)).toMatchObject({ status: '3', voteChannel: '4' })
  await icon.click()
  await app.tap('重置')
  await app.pressBack()
  await app.top.getByRole('searchbox').fill('室')
  await app.top.getByRole('searchbox').press('Enter')
  await expect.poll(() => lastBody(app, path)).toMatchObject({ search: '室', status: '3', voteChannel: '4' })

  await app.tap('详情')
  await app.tap('联系业主')
  await app.tap('13810001253')
  await expect.poll(async () => (await app.asked('dial')).length).toBe(1)
  await expect(app.top.getByRole('button', { name: '联系业主' })).toBeVisible()
})

test('a ballot whose response got lost is found among the tickets; for a corrected ballot the operator decides whether it counts', async ({
  app,
  page,
}) => {
  const path = '/poll/vote/exec/custom'
  const tickets = '**/poll/elector/join/record/list'
  await app.login(undefined, '/#/pages/workspace/vote/result/index?code=VS1202')
  await app.top.getByText('表决票录入/查看').first().click()
  const enter = async (...buttons: string[]) => {
    await app.next({ path, drop: true })
    for (const button of ['新增表决票', '已投票', '下一步', '赞同', '下一步', ...buttons]) await app.tap(button)
  }
  await enter('手动录入')
  await app.top.getByPlaceholder('请输入投票码').fill(' p20003')
  for (const button of ['提交', '确定', '回到投票列表']) await app.tap(button)
  await expect(app.title).toHaveText('共2张表决票')
  await enter('提交', '确定', '回到投票列表')
  await expect(app.title).toHaveText('共3张表决票')

  await enter()
  await page.route(tickets, (call) => call.abort())
  for (const button of ['提交', '确定']) await app.tap(button)
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  await page.unroute(tickets)
  await app.next({ path, drop: true })
  for (const button of ['关闭', '反对', '下一步', '提交', '确定', '是', '回到投票列表']) await app.tap(button)
  await expect(app.title).toHaveText('共5张表决票')
  const sent = await app.requests(path)
  expect(sent.map(({ body }) => body.basisFlag)).toEqual([false, false, false, true])
})
