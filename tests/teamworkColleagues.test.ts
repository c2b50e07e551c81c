/*
 * Checks that what two people change at the same time is merged and not overwritten. The user
 * opens a form, a colleague stores a change directly on the server, and the user then saves from a
 * page that still shows the old state. `sharedForms` takes one description for each form, and the
 * single tests below cover dialogs, approvals, switches and deleted entries. The requests of the
 * colleague are recorded together with those of the page, which matters wherever a test counts
 * them or skips the first.
 */
import type { TeamworkProjectDetail } from '../src/common/api/teamworkProjects'
import { type Colleague, colleagueOf, sharedForms } from './colleague'
import { type App, expect, test } from './support'

const teamwork = '/pages/workspace/teamwork'
const api = '/teamwork/tk'

/** Member of the project: only members may change its steps. */
const member = '13800000001'
/**
 * Loads all steps and stores them again with one hidden, because the request carries the complete
 * list. The text is read as `desc` but sent as `description`, so it has to be copied over or it
 * would be missing. A step that was hidden before stays hidden.
 */
async function hideStep({ get, post }: Colleague) {
  type Step = { code: string; title: string; desc?: string; showFlag: boolean; nodeList?: Step[] }
  const steps = await get<Step[]>(`${api}/process/list?projectCode=XM2001`)
  const processList = steps.map((process) => ({
    ...process,
    nodeList: process.nodeList!.map((node) => ({ ...node, description: node.desc, showFlag: node.showFlag && node.title !== '街道备案' })),
  }))
  await post(`${api}/project/process/modify`, { code: 'XM2001', processList, saveUserTemplate: false, templateTitle: '' })
}
/**
 * The first pattern is the change of the user, the second that of the colleague. `[^}]*` can't
 * pass the end of an object, so the flag found belongs to the step with that title and not to a
 * later one.
 */
const hiddenSteps = [/"核对业主名册"[^}]*"showFlag":false/, /"街道备案"[^}]*"showFlag":false/]

/** Adds a line to the text of a field. */
const write = (label: string, line: string) => async (app: App) => {
  const text = app.top.getByRole('textbox', { name: label })
  await text.fill(`${await text.inputValue()}\n${line}`)
}

// Each entry is one form: `begins` brings it to the state that gets old, `meanwhile` is the
// colleague's change and `save` the user's. `holds` lists what the request to `path` has to
// contain, with both changes in it.
sharedForms({
  'a tag': {
    address: `${teamwork}/modules/tagManage/detail/index?code=BQ01&name=湖墅片区项目组`,
    begins: (app) => app.tap('移出'),
    // The request replaces the whole list, so the present members are sent along with the new one.
    // They are read with `userName` but stored with `name`.
    async meanwhile({ get, post }) {
      const members = await get<{ phone: string; userName: string }[]>(`${api}/tag/user/list?tagCode=BQ01`)
      await post(`${api}/tag/user/relate/modify`, {
        code: 'BQ01',
        userList: [...members.map(({ phone, userName: name }) => ({ phone, name })), { phone: '13800007799', name: '周梅' }],
      })
    },
    async save(app) {
      // The dot demands a further character after "移出", so the plain button that starts the
      // removal isn't matched, only those that name a person.
      await app.top
        .getByRole('button', { name: /^移出./ })
        .first()
        .click()
      await app.tap('保存')
    },
    path: `${api}/tag/user/relate/modify`,
    holds: ['13800007799'],
    takesBack: {
      mistake: (app) => app.top.getByLabel('移出沈清和').click(),
      send: (app) => app.tap('保存'),
      // Cancelling gives up the removal, and the second tap starts it afresh. The person taken out
      // by mistake has to be in the list again, next to the one whom the colleague added.
      async back(app) {
        await app.tap('取消')
        await app.tap('移出')
      },
      holds: ['13800007799', '沈清和'],
      only: 'offline',
    },
  },
  'the summary of a project': {
    address: `${teamwork}/items/summary/index?projectCode=XM2001&communityId=3001`,
    begins: (app) => expect(app.top.getByLabel('许若溪的总结')).toBeVisible(),
    async meanwhile({ get, post }) {
      const { memberList } = await get<{ memberList: { memberSummarizeList: { userName: string }[] }[] }>(
        `${api}/project/summarize/detail?projectCode=XM2001`,
      )
      // The members come in groups and are sent back as one flat list. The colleague writes a text
      // for everybody except the one person whose summary the user fills in, so each text in the
      // result shows whose change it is.
      const members = memberList.flatMap(({ memberSummarizeList }) => memberSummarizeList)
      const memberSummarizeList = members.map((member) => ({ ...member, summarize: member.userName === '许若溪' ? '' : '同事写的总结' }))
      await post(`${api}/project/summarize/modify`, { projectCode: 'XM2001', summarize: '全部完成', imageList: [], memberSummarizeList })
    },
    // Only one field is touched here. The total summary, the empty list of images and the other
    // texts in the expected request can come from nowhere but the colleague's version.
    async save(app) {
      await app.top.getByLabel('许若溪的总结').fill('资料归档及时')
      await app.tap('提交')
    },
    path: `${api}/project/summarize/modify`,
    holds: ['"summarize":"全部完成","imageList":[]', '同事写的总结', '资料归档及时'],
  },
  'the work at a step, and its visibility': {
    address: `${teamwork}/items/process/detail?contentCode=NR3001`,
    begins: (app) => expect(app.top.getByLabel('服务内容')).toHaveValue(/当天修复。$/),
    async meanwhile({ get, post }) {
      const { content } = await get<{ content: { describe: string } }>(`${api}/content/get?contentCode=NR3001`)
      // The colleague and the user both append to the same old text. The merged result keeps the
      // old text first, then the colleague's line, then the user's, and takes over the changed
      // visibility.
      const describe = `${content.describe}\n同事：门禁已复查。`
      await post(`${api}/node/content/modify`, { code: 'NR3001', describe, visibilityRequest: { type: 2 } })
    },
    colleague: member,
    async save(app) {
      await write('服务内容', '下午补贴 8 幢。')(app)
      await app.tap('保存')
    },
    path: `${api}/node/content/modify`,
    holds: { describe: expect.stringMatching(/当天修复。\n同事：门禁已复查。\n下午补贴 8 幢。$/), visibilityRequest: { type: 2 } },
  },
  'the steps of a project': {
    address: `${teamwork}/items/process/selectNode?code=XM2001`,
    // Waits until the step is shown as chosen. Only then does the form really hold the old state
    // when the colleague hides that step.
    begins: (app) => expect(app.top.getByRole('checkbox', { name: '街道备案' })).toBeChecked(),
    meanwhile: hideStep,
    colleague: member,
    async save(app) {
      await app.top.getByRole('checkbox', { name: '核对业主名册' }).click()
      await app.tap('保存')
    },
    path: `${api}/project/process/modify`,
    holds: hiddenSteps,
    takesBack: {
      mistake: (app) => app.top.getByRole('checkbox', { name: '核对业主名册' }).click(),
      send: (app) => app.tap('保存'),
      // A second click on the same box takes the change back. The step must be sent as shown
      // again, while the one hidden by the colleague stays hidden.
      back: (app) => app.top.getByRole('checkbox', { name: '核对业主名册' }).click(),
      holds: [/"核对业主名册"[^}]*"showFlag":true/, hiddenSteps[1]],
    },
  },
  'the members of a project': {
    address: `${teamwork}/items/create?projectCode=XM2001`,
    // Opens the choice of members and confirms it unchanged. This must not count as a change by
    // the user, or the old list would replace the colleague's shorter one.
    async begins(app) {
      await app.top.getByRole('button', { name: /^参与者/ }).click()
      await app.tap('完成')
    },
    async meanwhile({ get, post }) {
      // `adminList` is taken out of the project, so it isn't sent back under that name. Its first
      // entry becomes the only member, and the saved list must have exactly one entry as well.
      const { adminList, ...project } = await get<TeamworkProjectDetail>(`${api}/project/detail?code=XM2001`)
      await post(`${api}/project/modify`, { ...project, projectCode: 'XM2001', memberList: adminList!.slice(0, 1) })
    },
    colleague: member,
    save: (app) => app.tap('提交'),
    path: `${api}/project/modify`,
    holds: { memberList: [expect.anything()] },
  },
  'the steps in the form of a project': {
    address: `${teamwork}/items/create?projectCode=XM2001`,
    async begins(app) {
      await app.tap('项目节点 查看/编辑节点')
      await app.top.getByRole('checkbox', { name: '核对业主名册' }).click()
      await app.tap('确定')
      // Waits for the form to return, so the choice of steps is already part of it when the
      // colleague changes the same list.
      await expect(app.title).toHaveText('编辑项目')
    },
    meanwhile: hideStep,
    colleague: member,
    save: (app) => app.tap('提交'),
    path: `${api}/project/modify`,
    holds: hiddenSteps,
  },
  'the report settings of a project, with their recipients': {
    address: `${teamwork}/items/report/index?projectCode=XM2001&communityId=3001`,
    begins: (app) => expect(app.top.getByRole('switch', { name: '工作日志' })).toBeChecked(),
    meanwhile: ({ post }) =>
      post(`${api}/project/report/config/set`, {
        projectCode: 'XM2001',
        showFlag: true,
        showTargetPhone: '13900005120,13900005121',
        switchList: [
          { type: 1, status: true },
          { type: 2, status: false },
        ],
      }),
    // The user switches type 1 off, which the colleague has stored as on, while type 2 keeps the
    // colleague's value. Of the numbers typed, the one ending in 5120 is already stored and isn't
    // doubled, and the one ending in 5122 is added. The first is missing from the colleague's list
    // and stays out.
    async save(app) {
      await app.top.getByRole('switch', { name: '项目流程' }).click()
      await app.top.getByText('汇报给').click()
      await app.top.getByRole('tab', { name: '手动填写' }).click()
      await app.top.getByRole('textbox', { name: '汇报给' }).fill('13800000007，13900005120，13900005122')
      await app.top.getByRole('dialog').getByRole('button', { name: '保存' }).click()
      await app.tap('确定')
    },
    path: `${api}/project/report/config/set`,
    holds: ['"showTargetPhone":"13900005120,13900005121,13900005122"', '{"type":1,"status":false},{"type":2,"status":false}'],
  },
})

test("changes to a step's requirements are merged with colleagues' changes, also while the dialog is open", async ({ app }) => {
  const path = `${api}/node/desc/modify`
  const nodeCode = 'XM2001-2-1'
  await app.login()
  await app.open(`${teamwork}/items/process/detail?contentCode=NR3001`)
  // The page has to hold the old requirements before the colleague changes them. Otherwise it
  // might load the new ones itself, and the dialog would have nothing to catch up on.
  await expect(app.top.getByLabel('服务内容')).toHaveValue(/./)
  const { post } = await colleagueOf(app, member)
  await post(path, { nodeCode, desc: '每幢张贴一份' })
  await app.tap('编辑')
  const text = app.top.getByRole('textbox', { name: '任务要求' })
  await expect(text).toHaveValue('每幢张贴一份')
  // The second change comes while the dialog is open, so loading on opening isn't enough. Saving
  // has to merge once more, which gives three lines in the order in which they were stored.
  await post(path, { nodeCode, desc: '每幢张贴一份\n拍照留存' })
  await write('任务要求', '周五前完成')(app)
  await app.tap('确定')
  await expect(app.top.getByText('每幢张贴一份 拍照留存 周五前完成')).toBeVisible()
  expect((await app.requests(path)).pop()!.body).toEqual({ nodeCode, desc: '每幢张贴一份\n拍照留存\n周五前完成' })

  // If the server refuses to load the requirements, the dialog starts with the text of the page.
  await app.next({ path: `${api}/node/detail/get`, code: '1001', msg: '暂无权限查看' })
  await app.tap('编辑')
  await expect(text).toHaveValue('每幢张贴一份\n拍照留存\n周五前完成')
  // The message could still appear after the dialog has opened, so the count is taken only when
  // nothing is loading any more.
  await app.allLoaded()
  expect(await app.page.getByText('暂无权限查看').count()).toBe(0)
})

test('a person whom a colleague has added to a tag stays, also after a refused save', async ({ app, page }) => {
  const path = `${api}/tag/user/relate/modify`
  await app.login()
  await app.open(`${teamwork}/modules/tagManage/detail/index?code=BQ01&name=湖墅片区项目组`)
  await app.tap('移出')
  await app.top.getByLabel('移出沈清和').click()
  await (
    await colleagueOf(app)
  ).post(path, {
    code: 'BQ01',
    userList: [
      { phone: '13800002022', name: '沈清和' },
      { phone: '13800007799', name: '周梅' },
    ],
  })
  // Arranged after the colleague's request to the same path, so that the refusal hits the user's
  // save.
  await app.next({ path, code: '1001', msg: '标签服务繁忙' })
  await app.tap('保存')
  await expect(page.getByText('标签服务繁忙')).toBeVisible()
  await expect(app.top.getByText('周梅')).toBeVisible()
  await app.tap('保存')
  await expect(page.getByText('编辑成功')).toBeVisible()
  // The expected list has one entry, and a longer one would fail. The removal thus survives the
  // refusal and is sent again, without losing the added person.
  expect((await app.requests(path)).pop()!.body).toMatchObject({ userList: [{ phone: '13800007799', name: '周梅' }] })
})

// An approval takes two requests, one for the decision and one for the list of readers. Each run
// loses the response of one of them.
for (const lost of ['auth/modify', 'config/set']) {
  test(`an approved reader may read the report at once, even if the response of ${lost} gets lost`, async ({ app, page }) => {
    const path = `${api}/project/report/config/set`
    const workLogs = app.top.getByRole('switch', { name: '工作日志' })
    await app.login()
    await app.open(`${teamwork}/items/report/index?projectCode=XM2001&communityId=3001`)
    // Changes a switch without saving it. The approval below must not store this change along the
    // way, so it is expected only after "保存".
    await workLogs.click()
    const switchList = [1, 2, 3, 4, 5].map((type) => ({ type, status: type !== 3 }))
    const { post } = await colleagueOf(app)
    await post(path, { projectCode: 'XM2001', showFlag: true, showTargetPhone: '13900005120,13900005121', switchList })

    await app.top.getByText('有 9 个申请待审核').click()
    await app.top.getByRole('button', { name: '13800007422' }).click()
    await app.next({ path: `${api}/project/report/${lost}`, drop: true })
    const approve = async () => {
      await app.tap('通过')
      await app.tap('确定')
    }
    await approve()
    // When the response about the settings is lost, the user is told so and has to approve again.
    // When that of the decision is lost, the page finishes by itself.
    if (lost === 'config/set') {
      await app.saidUnanswered()
      await approve()
    }
    await expect(page.getByText('操作成功')).toBeVisible()
    const showTargetPhone = '13900005120,13900005121,13800007422'
    // Leaves out the first request, which is the colleague's. Just one may remain after the
    // approval, even in the run in which it is tapped twice.
    const sent = async () => (await app.requests(path)).slice(1).map(({ body }) => body)
    expect(await sent()).toMatchObject([{ showTargetPhone, switchList }])

    await app.top.getByRole('tab', { name: '手动填写' }).click()
    await app.top.getByRole('textbox', { name: '汇报给' }).fill('13900005123')
    // The number typed just before is given up with this, so the request below must contain the
    // same readers as after the approval.
    await app.tap('取消')
    // The page knows the stored settings, and saves them even if they fail to load again.
    await app.next({ path: `${api}/project/report/config`, status: 500, times: 2 })
    await app.tap('保存')
    await expect(page.getByText('保存成功')).toBeVisible()
    // The second entry is type 2, the switch for the work log that the user turned off at the
    // start. Now it has to be part of the saved settings.
    switchList[1]!.status = false
    expect((await sent()).slice(1)).toMatchObject([{ showTargetPhone, switchList }])
  })
}

test("a switch that a colleague has changed isn't changed back", async ({ app }) => {
  const path = `${api}/project/evaluation/switch/change`
  await app.login()
  await app.open(`${teamwork}/items/rate/index?projectCode=XM2001`)
  const opened = app.top.getByRole('switch', { name: '开启评价' })
  await expect(opened).toBeChecked()
  // This request names no wanted state and simply turns the switch over. If the page sent it too,
  // the evaluation would be open again.
  await (await colleagueOf(app)).get(`${path}?projectCode=XM2001`)
  await opened.click()
  await expect(app.top.getByText('尚未开启评价')).toBeVisible()
  // The one request is the colleague's. The page sees that the wanted state is already reached and
  // sends nothing.
  expect(await app.requests(path)).toHaveLength(1)
})

test("a request that a colleague has refused can't be approved from an old list", async ({ app }) => {
  const path = `${api}/project/report/auth/modify`
  await app.login()
  await app.open(`${teamwork}/items/report/index?projectCode=XM2001&communityId=3001`)
  await app.top.getByText('有 9 个申请待审核').click()
  const request = app.top.getByRole('button', { name: '13800007422' })
  await request.click()
  const { get, post } = await colleagueOf(app)
  const waiting = await get<{ code: string; phone: string }[]>(`${api}/project/report/auth/list?projectCode=XM2001&status=1`)
  // The code of the request is looked up by its phone number, and the colleague decides on it
  // while the user still has the old entry open.
  await post(path, { projectCode: 'XM2001', codeList: [waiting.find(({ phone }) => phone === '13800007422')!.code], status: 3 })
  await app.tap('通过')
  await app.tap('确定')
  await expect(request).toHaveCount(0)
  // Only the colleague's decision was sent. The approval has to notice that the request is no
  // longer waiting and must not overrule the refusal.
  expect(await app.requests(path)).toHaveLength(1)
})

const gone: [what: string, list: string, title: string, path: string, code: string][] = [
  ['schedule', `${teamwork}/schedule/index`, '新员工带看与礼仪培训', `${api}/work/schedule/del`, 'RC1005'],
  ['project', `${teamwork}/items/index`, '桂语听澜轩业委会换届', `${api}/project/del`, 'XM2002'],
]
for (const [what, list, title, path, code] of gone) {
  test(`a ${what} that a colleague has deleted disappears from the list after it failed to open`, async ({ app }) => {
    await app.login()
    await app.open(list)
    // For a schedule the hour has to match as well, so the title alone doesn't decide which card
    // is meant.
    const card = app.top
      .locator('.card')
      .filter({ hasText: title })
      .filter({ hasText: what === 'schedule' ? '19:00' : '' })
    await expect(card).toBeVisible()
    // The card is already on the screen at this point. It is deleted on the server only, so a tap
    // on it leads to an entry that no longer exists.
    await (await colleagueOf(app, '13800000001')).post(path, { code, delType: 1 })
    await card.getByRole('heading').first().click()
    await expect(app.top.getByText('不存在')).toBeVisible()
    await app.pressBack()
    // The failed opening is the only hint that the list is out of date, and the card has to be
    // gone without a manual reload.
    await expect(card).toHaveCount(0)
  })
}
