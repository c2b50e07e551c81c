/*
 * Drives the teamwork pages in a browser to check who can see a log, how tags gain and lose
 * members, and when lists load. `habits` receives page addresses, expected loads and one deletion,
 * while the tests below it follow whole flows. A flow logs in, opens a page and acts through small
 * locators that find lines by their text. It then compares what the page shows with the requests
 * the app has sent. Responses that `app.next` changes are arranged before the step that asks for
 * them, so the order of these lines matters.
 */
import { habits } from './habits'
import { type App, expect, test } from './support'

const teamwork = '/pages/workspace/teamwork'
const [tagPages, scopePage, logs] = [`${teamwork}/modules/tagManage`, `${teamwork}/modules/visibility/index`, `${teamwork}/worklog/index`]
const tagPage = (code: string, name: string) => `${tagPages}/detail/index?code=${code}&name=${name}`

/**
 * A string matches any part of a line, and a locator looks again at each use. So '财务' finds the
 * line whether it reads 财务 or 财务(1), but it would also find a longer name that contains it.
 */
const line = (app: App, text: string | RegExp) => app.top.locator('.van-cell').filter({ hasText: text })
const section = (app: App, name: string) => app.top.locator('.page-sections:visible').getByRole('button', { name })
const subTab = (app: App, name: string) => app.top.getByRole('tab', { name, exact: true })
const bodies = async (app: App, path: string) => (await app.requests(path)).map(({ body }) => body)
const setMembers = '/teamwork/tk/tag/user/relate/modify'

habits('teamwork scopes', {
  pages: [
    `${teamwork}/index`,
    `${teamwork}/mine/index`,
    `${tagPages}/index`,
    `${tagPages}/manage/index`,
    tagPage('BQ01', '湖墅片区项目组'),
    tagPage('BQ04', '待分配'),
    `${tagPages}/selectMember/index`,
    `${tagPages}/selectTag/index`,
    scopePage,
  ],
  loads: [
    [`${tagPages}/index`, '/teamwork/tk/tag/list', '财务(1)'],
    [tagPage('BQ02', '财务'), '/teamwork/tk/tag/user/list', '裴小满'],
  ],
  changes: {
    'a tag that was deleted': {
      below: `${tagPages}/index`,
      async make(app) {
        await line(app, '财务').click()
        await app.tap('更多')
        await app.top.getByText('删除标签').click()
        await app.tap('确定')
      },
      path: '/teamwork/tk/tag/del/batch',
      shows: (app) => expect(line(app, '财务')).toHaveCount(0),
    },
  },
})

test('a log for a single tag shows only to the members of this tag', async ({ app, page }) => {
  const text = '在 3 幢、5 幢门厅张贴会议公告'
  const log = () => app.top.locator('.card').filter({ hasText: text })
  const colleague = '13800000007'
  // Leaves the colleague logged in, which is why the parts after it start with `app.login()`
  // again. The log must have 1 card if the colleague may see it, and 0 if not.
  async function looksFor(isThere: boolean) {
    await app.login(colleague)
    await app.open(logs)
    // A list that is still loading has no cards either, so without this wait the check for 0 would
    // pass too early.
    await expect(app.top.locator('.card').first()).toBeVisible()
    await expect(log()).toHaveCount(isThere ? 1 : 0)
  }

  await app.login()
  await app.open(`${teamwork}/index`)
  await log().getByRole('button', { name: '公开范围' }).click()
  await app.top.getByRole('radio', { name: '只给谁看' }).click()
  await app.tap('完成')
  await expect(page.getByText('请至少选择一个可见人员或标签')).toBeVisible()
  // Some servers call the size of a tag `count`.
  await app.next({ path: '/teamwork/tk/tag/list', code: '0000', body: [{ code: 'BQ02', name: '财务', count: 1 }] })
  await line(app, '选择标签').click()
  await line(app, '财务').click()
  await app.tap('保存')
  // The 1 comes from `count`, as the prepared response has no other field for the size of the tag.
  await expect(line(app, '选择标签')).toContainText('财务(1)')
  await app.tap('完成')
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect.poll(() => app.route()).toBe('pages/workspace/teamwork/index')
  const [sent] = await bodies(app, '/teamwork/tk/node/content/modify')
  // A change of the visibility sends the whole log, not just the new choice. Type 3 goes with the
  // chosen tag codes and an empty list of users. Further fields are allowed, as `toMatchObject`
  // compares only the named ones.
  expect(sent).toMatchObject({
    type: 1,
    place: '锦绣江南花园三期',
    startDate: expect.stringMatching(/ 09:00:00$/),
    visibilityRequest: { type: 3, tagCodeList: ['BQ02'], userList: [] },
  })
  expect(sent!.describe).toContain(text)
  expect(sent!.imageList).toHaveLength(3)
  // The next log doesn't start with this choice.
  expect(await app.stored('visibility_selection')).toBeNull()
  await looksFor(false)

  await app.login()
  await app.open(tagPage('BQ02', '财务'))
  await app.tap('添加')
  await app.tap('保存')
  await expect(page.getByText('请选择人员')).toBeVisible()
  await line(app, colleague).click()
  await app.tap('保存')
  await expect(app.title).toHaveText('财务(2)')
  await looksFor(true)

  await app.login()
  await app.open(tagPage('BQ02', '财务'))
  await app.tap('移出')
  await app.tap('移出欧阳静怡')
  await app.tap('保存')
  await expect(page.getByText('编辑成功')).toBeVisible()
  await looksFor(false)
})

test('a new log is visible to all users at first, and can get another visibility', async ({ app }) => {
  await app.login()
  await app.open(`${teamwork}/worklog/modules/LogEdit`)
  const scope = app.top.getByRole('button', { name: /^可视范围/ })
  await expect(scope).toContainText('所有人可见')
  await app.tap('上次选择：湖墅片区项目组，丁一凡')
  await expect(app.top.getByText('已选人员：丁一凡')).toBeVisible()
  await scope.click()
  await line(app, '选择人员').click()
  // The page below contains this name, too, so the test waits for the title.
  await expect(app.title).toHaveText('选择人员')
  await line(app, '丁一凡').click()
  await app.tap('保存')
  await expect(line(app, '选择人员')).toContainText('选中的人员可见')
  await app.tap('取消')
  await expect(app.top.getByText('已选人员：丁一凡')).toBeVisible()
  await scope.click()
  await app.top.getByRole('radio', { name: '仅自己可见' }).click()
  await app.tap('完成')
  await expect(scope).toContainText('仅自己可见')
  await app.top.getByLabel('服务内容').fill('只给自己看的备忘')
  await app.tap('存草稿')
  // Arrays must have equal length in `toMatchObject`, so this also proves that exactly one draft
  // was sent. Type 2 is what the choice 仅自己可见 turns into.
  await expect.poll(() => bodies(app, '/teamwork/tk/user/draft/create')).toMatchObject([{ visibilityRequest: { type: 2 } }])
})

test("a change of a tag's members keeps all other members, also during a search", async ({ app, page }) => {
  await app.login()
  await app.next({ path: '/teamwork/tk/tag/user/list', status: 500 })
  await app.open(tagPage('BQ03', '上门征集组'))
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // While the members are unknown, adding must be impossible, because a change sends the complete
  // list and would drop the people who aren't loaded. The wait for 重新加载 comes first, as this count
  // would also be 0 on an empty page.
  await expect(app.top.getByRole('button', { name: '添加' })).toHaveCount(0)
  await app.tap('重新加载')

  // One of the members no longer belongs to the staff.
  await app.tap('添加')
  await expect(app.top.getByRole('button', { name: '清空(5)' })).toBeVisible()
  await line(app, '林初').click()
  await app.tap('保存')
  await expect(app.title).toHaveText('上门征集组(6)')
  await expect(line(app, '冯立春')).toBeVisible()

  await app.tap('移出')
  await app.top.getByPlaceholder('请输入手机号').fill('冯')
  await app.tap('移出冯立春')
  await app.tap('取消')
  await expect(app.title).toHaveText('上门征集组(6)')
  // The search is still active after the cancel: the title counts all 6 members, but just one line
  // matches.
  await expect(app.top.locator('.van-cell')).toHaveCount(1)
  await app.tap('移出')
  await app.tap('移出冯立春')
  await app.tap('保存')
  await expect(app.title).toHaveText('上门征集组(5)')
  await expect(app.top.locator('.van-cell')).toHaveCount(5)
  // Each change sends the full list of members: 5 + 1 = 6, then 6 - 1 = 5. A list taken from the
  // one line that the search had found would have been empty after the removal.
  expect((await bodies(app, setMembers)).map(({ userList }) => (userList as unknown[]).length)).toEqual([6, 5])

  // If the user goes back without a choice, the page sends nothing.
  await app.tap('添加')
  await expect(line(app, '林初')).toBeVisible()
  await app.pressBack()
  await expect(app.title).toHaveText('上门征集组(5)')
  // A check that something did not happen needs a quiet page first, otherwise a late request would
  // slip past the count below.
  await app.allLoaded()
  expect(await app.requests(setMembers)).toHaveLength(2)
  expect(await page.getByText('添加成员成功').count()).toBe(0)
})

test("a failed deletion of a tag isn't reported as successful, also if the tag's code is a number", async ({ app, page }) => {
  const reply = (data: object[]) => ({ body: { code: '0000', data } })
  await app.login()
  await app.next({ path: '/teamwork/tk/tag/user/list', ...reply([]) })
  await app.open(tagPage('2002', '夜班'))
  await page.route('**/teamwork/tk/tag/del/batch', (call) => call.abort())
  // The address holds the code as the text '2002', the list holds it as the number 2002. A
  // comparison without conversion would find no such tag and take the deletion for done.
  await app.next({ path: '/teamwork/tk/tag/list', times: 2, ...reply([{ code: 2002, name: '夜班' }]) })
  for (const button of ['更多', '删除标签', '确定']) await app.tap(button)
  await app.saidUnanswered()
  await app.allLoaded()
  expect(await page.getByText('删除成功').count()).toBe(0)
})

test('a person who has just been added to a tag stays when another person is removed', async ({ app, page }) => {
  await app.login()
  await app.open(tagPage('BQ03', '上门征集组'))
  await app.tap('添加')
  await line(app, '林初').click()
  // The look before the change gets a response, the list after the change is still loading.
  await app.next({ path: '/teamwork/tk/tag/user/list', wait: 1 })
  await app.next({ path: '/teamwork/tk/tag/user/list', hold: true })
  await app.tap('保存')
  await expect(page.getByText('添加成员成功')).toBeVisible()
  // The overlay doesn't block keys.
  for (const name of ['移出', '移出冯立春', '保存']) await app.top.getByRole('button', { name, exact: true }).press('Enter')
  await app.release()
  await expect(page.getByText('编辑成功')).toBeVisible()
  await expect(line(app, '林初')).toBeVisible()
  // The second list has 6 - 1 = 5 people although the keys were pressed while the members were
  // still loading. Built from the members before the addition, it would have 4 and lose the new
  // person.
  expect((await bodies(app, setMembers)).map(({ userList }) => (userList as unknown[]).length)).toEqual([6, 5])
})

test('a tag can be deleted even if its members failed to reload after the last change', async ({ app, page }) => {
  await app.login()
  await app.open(`${tagPages}/index`)
  await line(app, '上门征集组').click()
  await app.tap('添加')
  await line(app, '林初').click()
  await app.next({ path: '/teamwork/tk/tag/user/list', wait: 1 })
  // The first request passes and this error meets the second, the reload after the change. The
  // page then has no members to show, but must still offer the deletion with the tag's name.
  await app.next({ path: '/teamwork/tk/tag/user/list', status: 500 })
  await app.tap('保存')
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  await app.tap('更多')
  await app.tap('删除标签')
  await expect(app.top.getByRole('dialog')).toContainText('确定要删除标签【上门征集组】吗？')
  await app.tap('确定')
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(app.title).toHaveText('标签管理')
  await expect(line(app, '上门征集组')).toHaveCount(0)
})

test('chosen people are saved as a tag only once, even if saving the members fails at first', async ({ app, page }) => {
  await app.login()
  await app.open(scopePage)
  await app.top.getByRole('radio', { name: '只给谁看' }).click()
  await line(app, '选择人员').click()
  for (const name of ['林初', '顾明远']) await line(app, name).click()
  await app.tap('保存')
  await app.tap('存为标签')
  await app.tap('确认')
  await expect(page.getByText('请输入标签名称')).toBeVisible()
  // Only saving the members fails, so the tag itself exists after the first attempt. The second
  // attempt must go on with this tag instead of creating another.
  await app.next({ path: setMembers, code: '5001', msg: '保存失败，请重试' })
  await app.top.getByRole('textbox', { name: '标签名称' }).fill('客服组')
  await app.tap('确认')
  await expect(page.getByText('保存失败，请重试')).toBeVisible()
  await app.top.getByRole('textbox', { name: '标签名称' }).fill('客服')
  await app.tap('确认')
  await expect(line(app, '选择人员')).toContainText('林初、顾明远')
  expect(await app.requests('/teamwork/tk/tag/add')).toHaveLength(1)

  await line(app, '选择标签').click()
  // The tag carries the name of the second attempt, 客服 and not 客服组, and has the 2 people chosen
  // before.
  await expect(line(app, '客服(2)')).toBeVisible()
  // A tag without members opens instead of being chosen, so that the user can add members.
  await line(app, '待分配').click()
  await expect(app.title).toHaveText('待分配(0)')
  await app.tap('添加')
  await line(app, '林初').click()
  await app.tap('保存')
  await expect(app.title).toHaveText('待分配(1)')
  await app.pressBack()
  await line(app, '待分配(1)').click()
  await app.tap('保存')
  await expect(line(app, '选择标签')).toContainText('待分配(1)')
})

test('tags are created, renamed and deleted until none is left', async ({ app, page }) => {
  await app.login()
  await app.open(`${tagPages}/index`)
  await app.tap('新建')
  await expect(app.top.getByRole('textbox', { name: '标签名称' })).toBeFocused()
  // The spaces around the name must go, as the title below shows 夜班(0). A name of spaces alone
  // counts as empty.
  await page.keyboard.type(' 夜班 ')
  await page.keyboard.press('Enter')
  await expect(page.getByText('创建成功')).toBeVisible()
  await expect(app.title).toHaveText('夜班(0)')
  await app.pressBack()
  await app.tap('管理')
  await app.tap('编辑夜班')
  await app.top.getByRole('textbox', { name: '标签名称' }).fill(' ')
  await app.tap('确认')
  await expect(page.getByText('标签名称不能为空')).toBeVisible()
  await app.top.getByRole('textbox', { name: '标签名称' }).fill('夜班组')
  await app.tap('确认')
  await expect(line(app, '夜班组(0)')).toBeVisible()
  await app.tap('删除(0)')
  await expect(page.getByText('请至少选择一个标签')).toBeVisible()
  for (const name of ['湖墅片区项目组', '财务', '上门征集组', '待分配', '夜班组']) await line(app, name).click()
  await app.tap('删除(5)')
  await app.tap('确定')
  await expect(app.title).toHaveText('标签管理')
  await expect(app.top.getByText('暂无标签组')).toBeVisible()
})

test("a user who creates another tag at once isn't led to the previous tag", async ({ app }) => {
  await app.login()
  await app.open(`${tagPages}/index`)
  for (const name of ['夜班', '早班']) {
    await app.tap('新建')
    await app.top.getByRole('textbox', { name: '标签名称' }).fill(name)
    await app.tap('确认')
    // The next round starts as soon as the tag is in the list, possibly before the tag's own page
    // opens, which is the moment this test is about.
    await expect(line(app, name)).toBeVisible()
  }
  await expect(app.title).toHaveText('早班(0)')
  await app.pressBack()
  // A single step back reaches the list, so no page of the first tag lies in between.
  await expect(app.title).toHaveText('标签管理')
})

test('each tab loads when it first shows, and again after a double tap', async ({ app }) => {
  await app.login()
  const [logPage, week, projects] = ['/teamwork/tk/node/content/page', '/teamwork/tk/work/schedule/list', '/teamwork/tk/project/page']
  await app.open(`${teamwork}/index`)
  await section(app, '日程安排').click()
  await section(app, '项目流程').click()
  await expect(app.top.getByText('进行中').first()).toBeVisible()
  await section(app, '工作圈').click()
  await expect(app.top.getByText('张贴会议公告').first()).toBeVisible()
  // The last click went back to a tab that had already loaded, so its path still has just 1
  // request.
  for (const path of [logPage, week, projects]) expect(await app.requests(path), path).toHaveLength(1)
  await section(app, '工作圈').dblclick()
  await expect.poll(() => app.requests(logPage)).toHaveLength(2)
})

test('a hidden list that fails to reload after a deletion shows no error, and loads again when the user opens it', async ({
  app,
  page,
}) => {
  const logPage = '/teamwork/tk/node/content/page'
  // Both the 工作圈 list and the 发布 tab can hold this card, so `:visible` limits the search to the
  // one on screen.
  const log = app.top.locator('.card:visible').filter({ hasText: '在 3 幢、5 幢门厅张贴会议公告' })
  await app.login()
  await app.open(`${teamwork}/index`)
  await expect(log).toBeVisible()
  await section(app, '我的').click()
  await subTab(app, '发布').click()
  await expect(log).toBeVisible()
  await app.allLoaded()
  // This comes after `allLoaded`, or the 502 could hit the first load of the tab instead of the
  // reload after the deletion.
  await app.next({ path: logPage, status: 502 })
  await log.getByRole('button', { name: '删除' }).click()
  await app.top.getByText('直接删除').click()
  await app.tap('确定')
  await expect(log).toHaveCount(0)
  await app.allLoaded()
  await expect(page.getByText('操作成功')).toBeVisible()
  await section(app, '工作圈').click()
  // At least one card must be back before the count of 0 below means that the deleted log is gone
  // rather than not loaded yet.
  await expect(app.top.locator('.card:visible').first()).toBeVisible()
  await expect(log).toHaveCount(0)
})

test("the tab with the user's own logs can delete a draft and turn a published log into a draft", async ({ app, page }) => {
  await app.login()
  await app.open(`${teamwork}/index`)
  await section(app, '我的').click()
  await subTab(app, '草稿箱').click()
  // Finds the cards anew at each use, so `first()` is the next draft after each deletion: 3 cards,
  // then 2, then 1. While another tab is open, it matches the cards of that tab.
  const drafts = app.top.locator('.card:visible')
  await expect(drafts).toHaveCount(3)
  await expect(drafts.first()).toContainText('3 幢 <2 单元> 仍有 2 处未清理')
  await drafts.first().getByRole('button', { name: '删除' }).click()
  await app.tap('确定')
  await expect(drafts).toHaveCount(2)
  // The response gets lost, but the server has deleted the draft.
  await app.next({ path: '/teamwork/tk/user/draft/del', drop: true })
  await drafts.first().getByRole('button', { name: '删除' }).click()
  await app.tap('确定')
  await expect(drafts).toHaveCount(1)

  await subTab(app, '发布').click()
  await app.top.getByPlaceholder('请输入内容搜索').fill('议事规则')
  await app.top.getByPlaceholder('请输入内容搜索').press('Enter')
  // Inside this test the name hides the address `logs` from the top of the file.
  const logs = app.top.locator('.card:visible').filter({ hasText: '学府雅居东苑公告栏' })
  await logs.getByRole('button', { name: '删除' }).click()
  await app.top.getByText('删除日志并放回草稿箱').click()
  await app.tap('确定')
  await expect(page.getByText('操作成功')).toBeVisible()
  await expect(logs).toHaveCount(0)
  await subTab(app, '草稿箱').click()
  await expect(drafts.filter({ hasText: '学府雅居东苑公告栏已换上新的议事规则。' })).toBeVisible()
})
