import { colleagueOf } from './colleague'
import { type App, expect, test } from './support'

const folder = '/pages/workspace/manage/owner'
const check = '/crm/dm/cust/change/check'
const record = '/crm/dm/cust/change/record'
const detail = '/crm/dm/cust/change/apply/detail'

const tap = (app: App, name: string) => app.top.getByRole('button', { name, exact: true }).click()
const card = (app: App, house: string) => app.top.locator('.paged-list .card').filter({ hasText: house })
const bodies = async (app: App, path: string) => (await app.requests(path)).map(({ body }) => body)

test('a change passes with a correction, and also applies to the other chosen houses', async ({ app, page }) => {
  await app.login('13800000001', `/#${folder}/applyCheck/index`)
  await card(app, '3幢2单元1702室').click()
  await expect(app.top.getByLabel('现业主姓名')).toHaveValue('陈慕华/陈国栋')
  await app.top.getByLabel('现业主姓名').fill('陈慕华/陈国梁')

  await app.top.getByText('详情 (3个)').click()
  await expect(app.top.getByText('共3')).toBeVisible()
  await app.pressBack()
  await expect(app.top.getByText('共3')).toBeHidden()

  const ticks = app.top.getByRole('checkbox', { checked: true })
  await app.top.getByText('全选').click()
  await expect(ticks).toHaveCount(4)
  // "全选" has a tick of its own, so the user unticks each house, and "全选" last. The next tap on "全选" chooses all houses again.
  for (const name of ['3幢2单元1702室', '7幢1单元402室', '地下一层 B1-0316 车位', '全选'])
    await app.top.getByRole('checkbox', { name }).click()
  await expect(ticks).toHaveCount(0)
  await app.top.getByText('全选').click()
  await app.top.getByRole('checkbox', { name: '地下一层 B1-0316 车位' }).click()
  await expect(ticks).toHaveCount(3)

  await tap(app, '通过')
  await app.next({ path: check, code: '2001', msg: '服务繁忙' })
  await tap(app, '确认')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await app.next({ path: check, wait: 300 })
  await app.top.getByRole('button', { name: '确认' }).dblclick()
  await expect(page.getByText('审核完成')).toBeVisible()
  await expect(app.top.getByText('变更审核')).toBeVisible()
  await expect(card(app, '3幢2单元1702室')).toHaveCount(0)

  const sent = await bodies(app, check)
  expect(sent).toHaveLength(2)
  expect(sent[1]).toMatchObject({
    checkStatus: 2,
    checkMsg: '',
    remark: '',
    sendSmsFlag: 1,
    ownerName: '陈慕华/陈国梁',
    custCodes: [expect.any(String), expect.any(String)],
  })

  // The chosen houses have the new owners, the parking space keeps its own.
  await app.open(`${folder}/index`)
  await expect(card(app, '3幢2单元1702室')).toContainText('陈慕华/陈国梁')
  await card(app, '3幢2单元1702室').getByText('查看详情').click()
  await expect(app.top.getByText('陈国梁', { exact: true })).toBeVisible()
  await app.pressBack()
  await tap(app, '搜索')
  await app.top.getByPlaceholder('请输入房号/姓名/手机号').fill('陈国梁')
  await app.top.getByPlaceholder('请输入房号/姓名/手机号').press('Enter')
  await expect(app.top.locator('.card')).toHaveCount(2)
  await expect(card(app, '7幢1单元402室')).toBeVisible()
})

test("a change passes only once the owner's other houses have loaded", async ({ app, page }) => {
  const houses = '/ballot/prediction/multiple/house'
  const question = app.top.getByText('确定通过这条审核吗')
  const list = app.top.getByText('详情 (3个)')
  await app.login()
  await app.next({ path: houses, hold: true })
  await app.open(`${folder}/applyCheck/detail?id=70001`)
  await tap(app, '通过')
  await app.release()
  await expect(page.getByText('请选择是否同步修改其他房屋')).toBeVisible()
  await expect(list).toBeInViewport()
  await expect(question).toHaveCount(0)
  await tap(app, '通过')
  await expect(question).toBeVisible()

  await app.next({ path: houses, times: 2, status: 502 })
  await app.open(`${folder}/applyCheck/detail?id=70001`)
  await tap(app, '通过')
  await expect(page.getByText('未能获取该业主的其他房屋，本次操作未提交，请重试')).toBeVisible()
  await expect(question).toHaveCount(0)

  await app.next({ path: houses, code: '2001', msg: '服务繁忙' })
  await app.open(`${folder}/applyCheck/detail?id=70001`)
  await tap(app, '通过')
  await expect(question).toBeVisible()
  await expect(list).toHaveCount(0)
})

test('a suspended request is found again and rejected, and only the rejection sends an SMS', async ({ app, page }) => {
  await app.login('13800000001', `/#${folder}/applyCheck/index?communityId=3002&name=${encodeURIComponent('桂语100%轩')}`)
  await expect(app.top.locator('.card')).toHaveCount(8)
  const house = await app.top.locator('.card .info-line').first().locator('b').innerText()
  await card(app, house).click()
  await tap(app, '挂起')
  await expect(page.getByText('审核完成')).toBeVisible()
  await expect(app.top.locator('.card')).toHaveCount(7)

  await tap(app, '筛选')
  await expect(app.top.getByText('桂语100%轩')).toBeVisible()
  await tap(app, '挂起')
  await tap(app, '家属')
  await tap(app, '家属')
  await tap(app, '确定')
  await card(app, house).click()
  // The first attempt to hang up the request once more never reaches the server, whose record looks as if it had.
  await page.route(`**${check}`, (call) => call.abort(), { times: 1 })
  await tap(app, '挂起')
  await app.saidUnanswered()
  await tap(app, '拒绝')
  await tap(app, '手机号码非业主本人实名认证')
  await app.top.getByText('请补充上传委托书材料').click()
  await tap(app, '确定')
  await app.top.getByPlaceholder('请输入备注').fill(' 缺委托书 ')
  await tap(app, '确认')
  await expect(app.top.getByText('暂无数据')).toBeVisible()

  const [hungUp, rejected] = await bodies(app, check)
  expect(hungUp).toMatchObject({ checkStatus: 4, checkMsg: '手机号码非业主本人实名认证', sendSmsFlag: 0 })
  expect(rejected).toMatchObject({ checkStatus: 3, checkMsg: '请补充上传委托书材料', remark: '缺委托书', sendSmsFlag: 1 })
  expect(rejected).not.toHaveProperty('custCodes')
  const asked = await bodies(app, record)
  expect(asked[0]).toEqual({
    housePhone: '',
    ownerName: '',
    checkStatus: 1,
    identityType: null,
    communityIds: [3002],
    pageNo: 1,
    pageSize: 20,
  })
  expect(asked[asked.length - 1]).toMatchObject({ checkStatus: 4, identityType: null })
})

test('the filter applies with its button, can be reset, and offers the communities', async ({ app }) => {
  await app.login('13800000001', `/#${folder}/applyCheck/index?communityId=3002&name=A`)
  const mark = app.top.getByRole('button', { name: '筛选' }).locator('.i-ph-funnel-fill')
  await expect(mark).toBeVisible()
  await tap(app, '筛选')
  await app.top.getByPlaceholder('请输入姓名').fill('陈')
  await tap(app, '重置')
  await expect(app.top.getByPlaceholder('请输入姓名')).toHaveValue('')
  await tap(app, '请选择')
  await app.top.getByPlaceholder('请输入搜索').fill('学府')
  await expect(app.top.getByText('锦绣江南花园三期', { exact: true })).toBeVisible()
  await tap(app, '搜索')
  await expect(app.top.getByRole('button', { name: '锦绣江南花园三期' })).toHaveCount(0)
  await app.top.getByPlaceholder('请输入搜索').fill('')
  await tap(app, '搜索')
  await tap(app, '锦绣江南花园三期')
  expect(await app.requests(record)).toHaveLength(1)
  await tap(app, '确定')
  await expect(app.top.getByText('3幢2单元1702室')).toBeVisible()
  const filtered = (await bodies(app, record)).pop()
  expect(filtered).toMatchObject({ communityIds: [3001], ownerName: '' })
  // Choices that weren't confirmed don't count when the list loads again.
  await tap(app, '筛选')
  await tap(app, '重置')
  await tap(app, '已通过')
  await app.pressBack()
  await card(app, '3幢2单元1702室').click()
  await expect(app.top.getByRole('button', { name: '通过' })).toBeVisible()
  await app.pressBack()
  await expect.poll(async () => (await bodies(app, record)).slice(2)).toEqual([filtered])
  await tap(app, '筛选')
  await expect(app.top.getByRole('button', { name: '锦绣江南花园三期' })).toBeVisible()
  await tap(app, '重置')
  await tap(app, '确定')
  await expect(mark).toHaveCount(0)
})

test("a request that failed to load or is already decided can't be audited", async ({ app, page }) => {
  await app.login('13800000001')
  await app.next({ path: detail, code: '2001', msg: '服务繁忙' })
  await app.open(`${folder}/applyCheck/detail?id=70001`)
  await expect(app.top.getByText('重新加载')).toBeVisible()
  await expect(app.top.getByRole('button', { name: /挂起|拒绝|通过/ })).toHaveCount(0)
  await app.top.getByText('重新加载').click()
  await expect(app.top.getByRole('button', { name: /挂起|拒绝|通过/ })).toHaveCount(3)
  await app.top.getByAltText('照片').nth(1).click()
  await expect(page.getByText('2 / 3')).toBeVisible()
  await app.pressBack()

  await app.open(`${folder}/applyCheck/detail?id=71003`)
  await expect(app.top.getByText('审核后业主姓名')).toBeVisible()
  await expect(app.top.getByRole('textbox')).toHaveCount(0)
  await expect(app.top.getByRole('button', { name: /挂起|拒绝|通过/ })).toHaveCount(0)
})

test("a request that a colleague has decided meanwhile shows the decision, and isn't decided again", async ({ app }) => {
  const { post: change } = await colleagueOf(app)
  await app.login('13800000001', `/#${folder}/applyCheck/detail?id=70001`)
  await tap(app, '拒绝')
  await change(check, { id: 70001, checkStatus: 2, ownerName: '陈慕华' })
  await tap(app, '确认')
  await expect(app.top.getByText('审核后业主姓名')).toBeVisible()
  await expect(app.top.getByRole('dialog')).toHaveCount(0)
  await expect(app.top.getByRole('button', { name: /挂起|拒绝|通过/ })).toHaveCount(0)
  await expect(app.top.getByRole('textbox')).toHaveCount(0)
  expect(await app.requests(check)).toHaveLength(1)
})

test('an operator without the right gets a message, and a user with read access sees no buttons', async ({ app, page }) => {
  await app.login('13800000006', `/#${folder}/applyCheck/detail?id=70001`)
  for (const name of ['挂起', '拒绝', '通过']) {
    await tap(app, name)
    await expect(page.getByText('无权限')).toBeVisible()
    await expect(app.top.getByRole('dialog')).toHaveCount(0)
  }
  expect(await app.requests(check)).toHaveLength(0)

  await app.login('13800000007', `/#${folder}/applyCheck/detail?id=70001`)
  await expect(app.top.getByText('3幢2单元1702室').first()).toBeVisible()
  await expect(app.top.getByRole('button', { name: '通过' })).toHaveCount(0)
})
