/*
 * Shares out the waiting calls of one order among telephonists in the browser and compares what
 * the page shows with what it sends. Each test starts logged in on the tab 外呼分配, and the helpers
 * find rows, persons and number fields by their visible text. Replies preset with `app.next` are
 * used up by the next matching request, so a preset has to stand before the tap that causes it.
 * `app.requests` gives the recorded requests of a path, which shows whether the page sent
 * something, and how often.
 */
import { type App, expect, test } from './support'

const page =
  '/pages/workspace/good/settings/call/index?goodsCode=GO2001&superCode=VS1201&goodsType=1000&goodsName=%E5%A4%A7%E4%BC%9A&cId=3031&cName=%E7%BF%A0%E6%B9%96'
const countPath = '/cs/assign/allocation/count/get'
const allocationPath = '/cs/assign/call/allocation'
/**
 * The name goes without the prefix `corvane:`, which is part of the key in local storage and is
 * added where a test writes there directly.
 */
const rangeKey = 'CALL_DISPATCH_HOUSE_ADDR_LIST'

const choose = (app: App, tab: string) => app.top.getByRole('tab', { name: tab }).click()
const row = (app: App, name: string) => app.top.locator('.form-row').filter({ hasText: name })
const person = (app: App, name: string) => app.top.locator('.wait-dis-popup__row').filter({ hasText: name })
const tick = (app: App, name: string) => person(app, name).getByRole('checkbox').click()
const numberOf = (app: App, name: string) => app.top.getByLabel(`${name}分配数量`)
/**
 * With `exact` the total has to match as a whole; otherwise a check for 5 would also pass on 57.
 */
const waiting = (app: App, total: number) => expect(app.top.getByText(`待分配总数：${total}`, { exact: true })).toBeVisible()
/**
 * Gives the body of the newest request. The page must already have sent one to this path, or
 * reading `body` throws.
 */
const lastBody = async (app: App, path: string) => (await app.requests(path)).pop()!.body

test.beforeEach(async ({ app }) => {
  await app.login('13800000001', `/#${page}`)
  await choose(app, '外呼分配')
})

test('waiting calls are distributed among telephonists', async ({ app, page }) => {
  await app.tap('查询')
  await waiting(app, 57)
  await expect(person(app, '顾明远')).toContainText('0 / 0')
  await app.tap('确定')
  await expect(page.getByText('请先选择话务员')).toBeVisible()
  await tick(app, '顾明远')
  await tick(app, '陶然')
  await app.tap('确定')
  await expect(page.getByText('请输入分配话务量')).toBeVisible()
  await app.tap('平均分配')
  // 57 calls don't divide evenly by two: the odd one goes to the first person, 29 + 28 = 57.
  await expect(numberOf(app, '顾明远')).toHaveValue('29')
  await expect(numberOf(app, '陶然')).toHaveValue('28')

  await app.tap('查看明细')
  await expect(app.top.getByText('共57条话务')).toBeVisible()
  await app.top.getByText('1幢1单元102室').click()
  await expect(app.top.getByText('138****1169')).toBeVisible()
  await app.pressBack()

  // A colleague has distributed some of the calls first.
  await app.next({ path: countPath, body: { code: '0000', msg: '', data: 40 } })
  // The page asks for the count again before it sends. 57 calls are assigned but 40 are left, so
  // it shows the new total and sends no allocation.
  await app.tap('确定')
  await expect(page.getByText('当前分配话务数超过待分配总数，请重新分配')).toBeVisible()
  await waiting(app, 40)
  expect(await app.requests(allocationPath)).toEqual([])

  // A typed number is enough to include a person, without a tick. Unticking 陶然 removes the 28
  // calls, which leaves 12 + 5 = 17 of at most 40.
  await numberOf(app, '顾明远').fill('12')
  await numberOf(app, '迪丽娜尔·艾山').fill('5')
  await tick(app, '陶然')
  // The second click of the pair must not distribute the calls twice, hence the check for exactly
  // one request.
  await app.top.getByRole('button', { name: '确定' }).dblclick()
  await expect(page.getByText('分配成功')).toBeVisible()
  expect(await app.requests(allocationPath)).toHaveLength(1)
  // Extra properties are ignored here, but the list must have exactly these two entries, so it
  // also proves that 陶然 is left out.
  expect(await lastBody(app, allocationPath)).toMatchObject({
    assignCode: 'GO2001',
    projectCode: 'VS1201',
    projectType: 1000,
    assignTitle: '大会',
    targetType: 1,
    callerAllocationDetailList: [
      { userCode: 'OP1005', nick: '顾明远', num: 12 },
      { userCode: 'OP1101', num: 5 },
    ],
  })

  await app.tap('查询')
  // This 40 is the server's own count, 57 - 17, and not the preset reply, which was used up by the
  // earlier check.
  await waiting(app, 40)
  await expect(person(app, '顾明远')).toContainText('/ 12')
  await expect(person(app, '顾明远').getByRole('checkbox')).toBeChecked()
  await expect(numberOf(app, '顾明远')).toHaveValue('0')
})

test('a refused allocation can be sent again', async ({ app, page }) => {
  await app.tap('查询')
  // The entry has to survive the refusal, so that the user can send it again without typing.
  await numberOf(app, '陶然').fill('7')
  await app.next({ path: allocationPath, code: '9999', msg: '服务繁忙' })
  await app.tap('确定')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await expect(numberOf(app, '陶然')).toHaveValue('7')
  await app.tap('确定')
  await expect(page.getByText('分配成功')).toBeVisible()
  expect(await app.requests(allocationPath)).toHaveLength(2)
})

test('only calls that match the filter are distributed', async ({ app, page }) => {
  // The lower limit of 100.5 lies above the upper limit of 100, so the page complains instead of
  // searching.
  await app.top.getByLabel('最小面积').fill('100.5')
  await app.top.getByLabel('最大面积').fill('100')
  await app.tap('查询')
  await expect(page.getByText('最大房屋面积不能小于最小房屋面积')).toBeVisible()
  // A lone point is no number. The search leaves the upper limit out, while 100.5 is sent with two
  // decimals as '100.50'.
  await app.top.getByLabel('最大面积').fill('.')
  // This choice implies that the owner has voted: it sets 是否参会 to 已投票 and disables the
  // contradicting 未参会.
  await app.tap('监票未通过')
  await expect(row(app, '是否参会')).toContainText('已投票')
  await row(app, '是否参会').click()
  await expect(app.top.getByRole('button', { name: '未参会' })).toHaveAttribute('aria-disabled', 'true')
  await app.tap('完成')
  await row(app, '拨打状态').click()
  await app.tap('已拨打')
  await app.top.getByLabel('拨打次数').fill('1')
  await app.top.getByLabel('拨打次数').blur()
  // Tapping the field again must select its content, so that the typed 9 replaces the 1. The
  // search would otherwise carry two digits.
  await app.top.getByLabel('拨打次数').tap()
  await page.keyboard.type('9')
  await app.tap('查询')
  await expect(page.getByText('可分配数量为0')).toBeVisible()
  const search = await lastBody(app, countPath)
  expect(search).toMatchObject({ minBuildArea: '100.50', overseeStatus: 2, voterStatus: [3], callType: 2, callTime: '9' })
  expect(search).not.toHaveProperty('maxBuildArea')

  await app.tap('重置')
  // The first 重置 asks for confirmation, and the filter is cleared by the button of the same name
  // in the dialog.
  await app.top.getByRole('dialog').getByRole('button', { name: '重置' }).click()
  await expect(row(app, '是否参会')).toContainText('全部')
  await app.tap('查询')
  await waiting(app, 57)
})

test('a range of houses stays selected and visible until the user leaves the page', async ({ app, page }) => {
  // Both entries belong to the same order and differ in `type`. Leaving the page must remove the
  // 'batch' entry and keep this one.
  const others = { goodsCode: 'GO2001', type: 'superviseSearch', data: [{ id: 1 }] }
  const range = { goodsCode: 'GO2001', type: 'batch', data: [{ level: 1, addrId: 3031 }], treeData: [] }
  await row(app, '房屋范围').click()
  await app.tap('批量选择范围')
  await expect(app.title).toHaveText('翠湖')
  // The range is written while the page for choosing is open, so that the page beneath finds it on
  // return. The list is turned into JSON twice because the stored value is itself a JSON string.
  await page.evaluate(
    ([key, text]) => localStorage.setItem(`corvane:${key}`, JSON.stringify(text)),
    [rangeKey, JSON.stringify([others, range])],
  )
  await app.pressBack()
  await expect(row(app, '房屋范围')).toContainText('已选择')
  await choose(app, 'Q&A')
  await choose(app, '外呼分配')
  await expect(row(app, '房屋范围')).toContainText('已选择')
  await row(app, '房屋范围').click()
  await expect(app.top.getByRole('button', { name: '批量选择范围' })).toHaveAttribute('aria-pressed', 'true')
  await app.tap('取消')
  await app.tap('查询')
  await waiting(app, 57)
  expect((await lastBody(app, countPath)).addressList).toEqual(range.data)
  await app.pressBack()
  await app.pressBack()
  await expect.poll(async () => JSON.parse(await app.stored(rangeKey))).toEqual([others])
})

test('houses are chosen from the tree and by their number', async ({ app }) => {
  await row(app, '房屋范围').click()
  await app.tap('批量选择范围')
  // Either unit will do. `first` is needed because a click on a locator that matches both buttons
  // fails.
  await app.top
    .getByRole('button', { name: '1单元', exact: true })
    .or(app.top.getByRole('button', { name: '2单元', exact: true }))
    .first()
    .click()
  const sheet = app.top.getByRole('dialog')
  await sheet.locator('.tick-list__line').first().click()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(sheet).toBeHidden()
  await app.tap('确定')
  // The second way of choosing must add to the house from the tree instead of replacing it, so two
  // houses are expected at the end.
  await row(app, '房屋范围').click()
  await app.tap('搜索选择范围')
  await app.top.getByPlaceholder('请输入房号').fill('01')
  await app.tap('搜索')
  await app.top.page().locator('.multiple-picker__entry').nth(1).click()
  await app.top.page().locator('.multiple-picker').getByRole('button', { name: '完成' }).click()
  await expect(app.title).toContainText('·1')
  await app.tap('确定')
  await expect(row(app, '房屋范围')).toContainText('已选择')
  await app.tap('查询')
  // `?.` gives undefined as long as no search is recorded, and the poll then tries again.
  await expect
    .poll(async () => (await app.requests(countPath)).pop()?.body.addressList)
    .toEqual([
      { level: 5, addrId: expect.any(Number) },
      { level: 5, addrId: expect.any(Number) },
    ])
})
