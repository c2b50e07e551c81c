/*
 * Follows visits through the office's list, the form for a new visit and the voting page at the
 * door. The first test takes one visit from the form through the list's tabs, from open to
 * postponed to done. The others cover failed loads, the filter by activity, the rights of
 * different users, and a visit that is arranged at the door and must appear in the office. Each
 * test logs in and creates or opens what it needs, and locators such as `visit` are looked up
 * again at each use, so they keep working after a change of tab or page.
 */
import { type App, expect, test } from './support'

/**
 * Without a leading slash, as `app.route()` returns it; `app.open` and the login address add their
 * own.
 */
const list = 'pages/workspace/visitSchedule/index'
const form = 'pages/workspace/visitSchedule/modules/addNewAppoint'

/**
 * Finds a row of the form by its label. The text may stand anywhere in the row, so a label must
 * not occur in the value of another row.
 */
const field = (app: App, label: string) => app.top.locator('.form-row').filter({ hasText: label })
/** Taps a button in the dialog. The button that opened the dialog has the same text. */
const confirm = (app: App, move: string) => app.top.getByRole('dialog').getByRole('button', { name: move, exact: true }).click()
const entries = (app: App) => app.top.locator('.multiple-picker__entry')

/**
 * Picks an entry in the row's picker and confirms it. The exact match keeps a longer entry that
 * contains the same words from being tapped.
 */
async function choose(app: App, label: string, entry: string) {
  await field(app, label).click()
  await entries(app).getByText(entry, { exact: true }).click()
  await app.tap('确定')
}

test('a visit that the office has arranged is postponed, and done later', async ({ app, page }) => {
  await app.login(undefined, `/#/${list}`)
  await app.top.getByLabel('新增预约单').click()
  // Saving the empty form must name a missing field instead of sending anything incomplete.
  await app.tap('保存')
  await expect(page.getByText('请选择活动').last()).toBeVisible()
  await choose(app, '组织名称', '和润物业西湖片区运营中心')
  // The houses depend on the activity, so this row refuses to open until one is chosen.
  await field(app, '选民房号').click()
  await expect(page.getByText('请先选择活动')).toBeVisible()
  await choose(app, '活动名称', '翠湖雅集第二次业主大会')
  await expect(field(app, '处理负责人')).toContainText('沈嘉宁(13800000001)、方志平(13800000006)')
  // The people in charge depend on the kind of visit, too: the two names give way to another one.
  await app.tap('电话回访')
  await expect(field(app, '处理负责人')).toContainText('顾明远(13800000005)')

  await field(app, '选民房号').click()
  // Nothing is selected yet, so the confirmation must be refused and the list of houses stay open
  // for the search.
  await app.tap('确定')
  await expect(page.getByText('请先选择选民')).toBeVisible()
  await app.top.getByLabel('搜索').click()
  await app.top.getByPlaceholder('请输入房号/姓名/手机号').fill('许知远')
  await app.top.getByPlaceholder('请输入房号/姓名/手机号').press('Enter')
  await expect(app.top.locator('.card')).toHaveCount(1)
  await app.card('1幢1单元101室').click()
  await app.tap('确定')
  await expect(field(app, '选民房号')).toContainText('1幢1单元101室')
  // The chosen house stays if the user confirms organisation and activity unchanged.
  for (const label of ['组织名称', '活动名称']) {
    await field(app, label).click()
    await app.tap('确定')
    // Waits until the picker has closed, as the next round would otherwise tap a row behind it.
    await expect(entries(app)).toHaveCount(0)
  }
  await expect(field(app, '选民房号')).toContainText('1幢1单元101室')

  await field(app, '预约时间').click()
  await app.tap('确认')
  // The spaces around this text and around the remark below are there on purpose.
  await app.top.getByLabel('预约内容').fill(' 补送选票 ')
  await app.tap('保存')
  await expect.poll(() => app.route()).toBe(list)

  const visit = app.top.locator('.appointment-record').filter({ hasText: '补送选票' })
  // Opens the dialog by the visit's button, writes the remark and confirms with the button of the
  // same name.
  const handle = async (button: string, remark: string) => {
    await visit.getByText(button, { exact: true }).click()
    await app.top.getByLabel('处理备注').fill(remark)
    await confirm(app, button)
  }
  await expect(visit).toContainText('翠湖雅集 1幢1单元101室')
  await handle('挂起', ' 周六再约 ')
  // The visit leaves the tab of open visits as soon as it is postponed.
  await expect(visit).toHaveCount(0)
  await app.top.getByRole('tab', { name: '已挂起' }).click()
  await expect(visit).toContainText('周六再约')
  // A postponed visit can't be postponed again; once done, it has no buttons left.
  await expect(visit.getByRole('button')).toHaveText(['完成', '关闭'])
  await visit.getByText('完成').click()
  await expect(app.top.getByRole('dialog')).toContainText(/翠湖雅集 1幢1单元101室\d{4}-\d\d-\d\d \d\d:\d\d:\d\d/)
  // The dialog starts with the stored remark, and without the spaces that were typed around it.
  await expect(app.top.getByLabel('处理备注')).toHaveValue('周六再约')
  await confirm(app, '完成')
  await expect(visit).toHaveCount(0)
  await app.top.getByRole('tab', { name: '已完成' }).click()
  await expect(visit).toContainText('处理人员沈嘉宁')
  await expect(visit.getByRole('button')).toHaveCount(0)
})

test('after a failed load the form shows nothing of the previous organisation or activity', async ({ app }) => {
  const busy = { code: '9999', msg: '服务繁忙' }
  await app.login(undefined, `/#/${form}`)
  await choose(app, '组织名称', '和润物业湖墅片区运营中心')
  await choose(app, '活动名称', '关于选聘物业服务企业并签订服务合同的表决')
  await expect(field(app, '处理负责人')).toContainText('沈嘉宁')
  // Fails the load for the second activity. The name loaded for the first one must disappear, or
  // the visit would seem to have a person in charge who belongs to another activity.
  await app.next({ path: '/order/good/leader/list', ...busy })
  await choose(app, '活动名称', '电动自行车充电设施建设方案表决')
  await expect(field(app, '处理负责人')).toContainText('暂无')

  // Two failures are needed: the choice of the organisation uses up the first, and opening the
  // activity picker the second. After the cancel, the next tap loads again and succeeds.
  await app.next({ path: '/poll/org/subject/list', times: 2, ...busy })
  await choose(app, '组织名称', '和润物业西湖片区运营中心')
  await expect(field(app, '活动名称')).toContainText('请选择活动')
  await field(app, '活动名称').click()
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await expect(entries(app)).toHaveCount(0)
  await app.tap('取消')
  await field(app, '活动名称').click()
  await expect(entries(app).getByText('第四届业主委员会换届选举')).toBeVisible()
})

test("the list shows the visits of its activity, and its buttons depend on the user's rights", async ({ app, page }) => {
  // The address carries the activity: its code filters the list and its name becomes the title.
  await app.login('13800000006', `/#/${list}?code=VS1001&name=选聘物业&type=1`)
  await expect(app.title).toHaveText('选聘物业')
  const visits = app.top.locator('.appointment-record')
  await expect(visits).toHaveCount(1)
  await app.tap('我的')
  await expect(visits).toHaveCount(2)
  const asked = (await app.requests('/advice/appoint/page')).map(({ body }) => body)
  // Both tabs ask for the same activity and differ only in `targetType`, 1 at first and 2 after
  // the tap.
  expect(asked).toEqual([1, 2].map((targetType) => ({ search: '', status: 1, targetType, activeCode: 'VS1001', pageNo: 1, pageSize: 20 })))
  await visits.first().getByText('完成').click()
  await expect(page.getByText('无权限')).toBeVisible()
  // This user sees the button, but the tap ends with the message, before a dialog opens. The next
  // user gets no buttons at all.
  await expect(app.top.getByRole('dialog')).toHaveCount(0)

  await app.login('13800000007', `/#/${list}`)
  await expect(visits.first()).toBeVisible()
  await expect(visits.getByRole('button')).toHaveCount(0)
})

test('a visit arranged at the door is handled there, and shows in the office', async ({ app }) => {
  await app.login(undefined, '/#/pages/workspace/vote/offline/index?code=VS1201')
  await app.top.locator('.house-card').filter({ hasText: '1幢1单元102室' }).click()
  await app.top.getByText('我已知晓').click()
  await app.tap('更新拜访记录')
  await app.tap('没找到业主')
  await app.tap('预约回访')
  await app.top.getByRole('switch', { name: '需要回访' }).click()
  await app.top.getByText('请选择回访时间').click()
  await app.tap('确认')
  // This text identifies the visit on the door's page and later in the office's list.
  await app.top.getByLabel('预约内容').fill('傍晚再来')
  await app.tap('保存')
  await app.tap('确定更新')

  const visit = app.top.locator('.appointment-record').filter({ hasText: '傍晚再来' })
  await expect(visit).toContainText('待处理')
  await visit.getByText('挂起').click()
  // After a failed load the page may show old visits: the next tap loads them first.
  await app.next({ path: '/advice/appoint/code/list', code: '9999', msg: '服务繁忙' })
  await confirm(app, '挂起')
  // The exact match leaves out a status such as "已完成", which contains the same word.
  await visit.getByText('完成', { exact: true }).click()
  await confirm(app, '完成')
  await expect(visit).toContainText('已完成')

  // The office's list is opened for the same activity, and must show the visit as done with the
  // house it was arranged at.
  await app.open(`/${list}?code=VS1201`)
  await app.top.getByRole('tab', { name: '已完成' }).click()
  await expect(visit).toContainText('翠湖雅集 1幢1单元102室')
})
