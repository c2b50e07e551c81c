/*
 * Takes projects through their life in a browser: created from a template, edited, given other
 * nodes, published and deleted, along with a log that outlives its project. Small helpers find
 * rows, steps and messages, and fillIn fills the form for a new project up to, but not including,
 * its submission. What one step stores is what later steps of the same test look for, so their
 * order is fixed. Refused, lost or held responses are queued with app.next before the step that
 * asks for them.
 */
import { choosePhotos } from './choosePhotos'
import { habits } from './habits'
import { type App, expect, test } from './support'

const folder = '/pages/workspace/teamwork/items'
const paths = {
  page: '/teamwork/tk/project/page',
  create: '/teamwork/tk/project/create',
  modify: '/teamwork/tk/project/modify',
  detail: '/teamwork/tk/project/detail',
  processes: '/teamwork/tk/process/list',
  choose: '/teamwork/tk/project/process/modify',
}

/**
 * Messages are searched for in the whole page, not in app.top, so a message is also found after
 * its form has closed. The exact option keeps a longer message that contains the text from
 * matching.
 */
const says = (app: App, text: string) => expect(app.page.getByRole('status').getByText(text, { exact: true })).toBeVisible()
/**
 * hasText looks at all text of a row, its value included. A label that also occurs in another row
 * would match twice, and a click would then fail.
 */
const row = (app: App, label: string) => app.top.locator('.form-row').filter({ hasText: label })
const step = (app: App, name: string) => app.top.getByRole('checkbox', { name, exact: true })

/**
 * A click on a name toggles it, so a name that is already chosen is taken out. With 沈嘉宁 and 许若溪 as
 * 项目负责人, a call with 沈嘉宁 leaves 许若溪.
 */
async function pickStaff(app: App, role: string, ...names: string[]) {
  await app.top.getByRole('button', { name: role }).click()
  for (const name of names) await app.top.locator('.multiple-picker').getByRole('button', { name }).click()
  await app.tap('确定')
}

async function fillIn(app: App, title: string, [channel, template]: [string, string]) {
  await app.top.getByLabel('项目名称', { exact: true }).fill(title)
  await row(app, '选择小区').click()
  await app.top.getByText('学府雅居东苑').click()
  await row(app, '参与者').click()
  await pickStaff(app, '项目负责人', '沈嘉宁', '许若溪')
  await pickStaff(app, '现场执行', '许若溪')
  await app.tap('完成')
  await row(app, '项目模板').click()
  await app.top.getByRole('tab', { name: channel }).click()
  await app.top.getByText(template).click()
}

test('a project is created from its template, leads to its process page, and is edited', async ({ app }) => {
  test.slow()
  await app.login('13800000001', `/#${folder}/index`)
  await app.tap('新建项目')
  await row(app, '模版节点').click()
  await says(app, '请先选择项目模板')
  await app.tap('提交')
  await says(app, '请输入项目名称')
  // The characters &, # and % have a meaning of their own in a URL. The title must come back whole
  // as the title of the process page, so an unescaped one would be noticed.
  const title = '学府雅居 A&B 座 #3 梯（100%）'
  await fillIn(app, title, ['公共模板', '公共设施维修工程'])
  await expect(row(app, '参与者')).toContainText('沈嘉宁、许若溪')

  // The page with the nodes returns only saved changes.
  await row(app, '模版节点').click()
  await step(app, '施工').click()
  await app.pressBack()
  await row(app, '模版节点').click()
  await expect(step(app, '施工')).toBeChecked()
  // Unticking these three processes leaves no node, which can't be saved. Ticking the single node
  // 现场勘查 then also ticks its process 立项, so the project starts with 1 node and its card shows 0/1.
  for (const process of ['立项', '施工', '验收']) await step(app, process).click()
  await app.tap('保存')
  await says(app, '请至少选择一个节点')
  await step(app, '现场勘查').click()
  await expect(step(app, '立项')).toBeChecked()
  await app.tap('保存')
  // The form isn't sent until the new picture has been uploaded.
  await app.top.getByLabel('删除照片').click()
  await app.next({ path: '/oss/upload', hold: true })
  await choosePhotos(app, '东苑.svg')
  await app.tap('提交')
  await says(app, '请上传项目图片')
  await app.release()
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await app.top.getByRole('button', { name: '提交' }).dblclick()
  await says(app, '创建成功')

  const card = app.card(title)
  await expect(card).toContainText('已完成0/1')
  const created = await app.requests(paths.create)
  expect(created).toHaveLength(1)
  expect(created[0].body.image).toMatch(/\/date\/\d{6}\/3003\/teamwork\/0\/projectImages\//)
  await card.getByText('项目流程').click()
  await expect(app.title).toHaveText(title)
  await app.top.getByText('立项').click()
  await expect(app.top.getByText('现场勘查')).toBeVisible()
  await expect(app.top.getByText('施工')).toHaveCount(0)
  await app.pressBack()

  await card.getByText('编辑').click()
  await expect(row(app, '选择小区')).toContainText('学府雅居东苑')
  await expect(row(app, '项目模板')).toContainText('公共设施维修工程')
  await row(app, '参与者').click()
  await expect(app.top.getByRole('button', { name: '项目负责人' })).toContainText('已选2人')
  await pickStaff(app, '项目负责人', '沈嘉宁')
  await app.tap('完成')
  await row(app, '项目节点').click()
  // Ticking a process ticks its nodes as well: 验收 adds 2 to the 1 node of the project, and the
  // card goes from 0/1 to 0/3.
  await step(app, '验收').click()
  await app.tap('确定')
  await app.tap('提交')
  await says(app, '修改成功')
  await expect(card).toContainText('已完成0/3')
  await expect(card).not.toContainText('沈嘉宁')
  const [{ body }] = await app.requests(paths.modify)
  expect(body.startDate).toMatch(/ 00:00:00$/)
  // An unchanged member is sent back unchanged.
  expect(body.memberList).toEqual([
    { name: '许若溪', code: 'CY2008', phone: expect.any(String), tagList: [{ value: '1' }, { value: '2' }].map(expect.objectContaining) },
  ])
  // The form and the page with the nodes keep the text of a node.
  expect(JSON.stringify(body.processList)).toContain('拍摄全景和损坏部位近景')
})

test('the nodes of a project are changed, and saved as a template for the next project', async ({ app }) => {
  test.slow()
  await app.login('13800000001', `/#${folder}/index`)
  await app.card('锦绣江南花园三期业主大会').getByText('项目流程').click()
  await app.tap('选择节点')
  await step(app, '宣传公告').click()
  await step(app, '计票公示').click()
  await app.tap('保存并存为模板')
  await app.tap('确认')
  await says(app, '请输入模板名称')
  await app.top.getByPlaceholder('请输入模板名称').fill('两步业主大会')
  // After a refusal the page keeps the chosen nodes.
  await app.next({ path: paths.choose, code: '9999', msg: '项目已锁定' })
  await app.tap('确认')
  await says(app, '项目已锁定')
  await expect(app.top.getByRole('dialog')).toHaveCount(0)
  await expect(step(app, '宣传公告')).not.toBeChecked()
  await app.tap('保存并存为模板')
  await app.top.getByPlaceholder('请输入模板名称').fill('两步业主大会')
  // The response gets lost, but the template is stored once.
  await app.next({ path: paths.choose, drop: true })
  await app.tap('确认')
  await expect.poll(() => app.route()).toContain('saveSuccess')
  await app.top.getByText('返回', { exact: true }).click()
  // app.route() gives a path without the leading slash, so the slash is cut from folder for the
  // comparison.
  await expect.poll(() => app.route()).toBe(`${folder.slice(1)}/process/index`)
  await expect(app.top.getByText('宣传公告')).toHaveCount(0)

  await app.pressBack()
  await expect(app.card('锦绣江南花园三期业主大会')).toContainText('已完成4/9')
  await app.tap('新建项目')
  await fillIn(app, '下一次业主大会', ['个人模板', '两步业主大会'])
  await row(app, '模版节点').click()
  // The ticked process shows that the list has loaded. Without this wait the count of 0 for 宣传公告
  // would pass on an empty page. A process unticked before saving isn't part of the template at
  // all.
  await expect(step(app, '前期准备')).toBeChecked()
  await expect(step(app, '宣传公告')).toHaveCount(0)
})

test("data that failed to load aren't overwritten", async ({ app }) => {
  await app.login('13800000001')
  await app.next({ path: paths.detail, code: '9999', msg: '查询失败' })
  await app.next({ path: '/teamwork/tk/org/template/list', code: '9999', msg: '模板查询失败' })
  await app.open(`${folder}/create?projectCode=XM2001`)
  // After the failure the page offers 重新加载 and no 提交: a form that was submitted without its data
  // could overwrite the stored project.
  await expect(app.top.getByText('重新加载')).toBeVisible()
  await expect(app.top.getByText('提交')).toHaveCount(0)
  await app.tap('重新加载')
  await expect(app.top.getByLabel('项目名称', { exact: true })).toHaveValue('锦绣江南花园三期业主大会')

  await app.next({ path: paths.processes, code: '9999', msg: '查询失败' })
  await row(app, '项目节点').click()
  await expect(app.top.getByText('重新加载')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '确定' })).toHaveCount(0)
  // Leaving the failed list of nodes must not touch the form, which still holds the processes
  // loaded with the project. The request therefore contains all 5 of them, not an empty list.
  await app.pressBack()
  await app.tap('提交')
  await says(app, '修改成功')
  const [{ body }] = await app.requests(paths.modify)
  expect(body.processList).toHaveLength(5)
})

test('the list keeps its filter, and projects can be published and deleted', async ({ app }) => {
  await app.login('13800000001', `/#${folder}/index`)
  await app.top.getByRole('button', { name: '全部', exact: true }).click()
  await says(app, '已切换至我参与的项目')
  // A hanging request doesn't delay the next choice.
  await app.next({ path: paths.page, hold: true })
  await app.top.getByRole('tab', { name: '未开始' }).click()
  await app.top.getByRole('tab', { name: '待发布' }).click()
  // Takes the body of the latest request to the list. It is polled because the request may follow
  // the tap with a delay, and it needs at least one earlier request, which opening the list has
  // made.
  const asked = async () => (await app.requests(paths.page)).pop()!.body
  await expect.poll(asked).toMatchObject({ scope: 2, status: 1 })
  // The second login opens the list afresh, and its request must carry the scope and status chosen
  // before.
  await app.login('13800000001', `/#${folder}/index`)
  await expect.poll(asked).toMatchObject({ scope: 2, status: 1 })
  await expect(app.top.getByRole('tab', { name: '待发布' })).toHaveAttribute('aria-selected', 'true')

  await app.tap('我的')
  await says(app, '已切换至全部项目')
  const cards = app.top.locator('.card')
  await expect(cards).toHaveCount(3)
  // Both actions take the card out of the tab 待发布. From 3 cards, publishing at index 0 leaves 2 -
  // 0 = 2, and deleting at index 1 leaves 2 - 1 = 1; the last card is left for the lost response.
  for (const [index, [button, done]] of [
    ['发布', '发布成功'],
    ['删除', '删除成功'],
  ].entries()) {
    await cards.first().getByRole('button', { name: button, exact: true }).click()
    await app.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
    await says(app, done!)
    await expect(cards).toHaveCount(2 - index)
  }
  // The server has published the project, but the response gets lost.
  await app.next({ path: '/teamwork/tk/project/status/modify', drop: true })
  await cards.getByRole('button', { name: '发布', exact: true }).click()
  await app.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect(cards).toHaveCount(0)
})

test('the back key closes the menu of a project before its page; logs of a deleted project stay with their author', async ({ app }) => {
  const list = `${folder}/index`
  await app.login('13800000001', `/#${list}`)
  const project = app.card('锦绣江南花园三期业主大会')
  await project.getByText('更多').click()
  await expect(project.getByText('删除')).toBeVisible()
  await app.pressBack()
  await expect(project.getByText('删除')).toHaveCount(0)
  // The route is the same as before the back key, which shows that the key was used up by the
  // menu.
  expect(`/${await app.route()}`).toBe(list)
  await project.getByText('更多').click()
  await project.getByText('删除').click()
  await expect(app.top.getByRole('dialog')).toContainText('锦绣江南花园三期业主大会确定要删除该项目吗？')
  await app.tap('确定')
  await expect(project).toHaveCount(0)

  await app.open('/pages/workspace/teamwork/mine/index')
  await app.top.getByRole('tab', { name: '发布', exact: true }).click()
  // The log is found by its description, because the place is changed below and the locator is
  // evaluated anew at each use.
  const log = app.top.locator('.card').filter({ hasText: '在 3 幢、5 幢门厅张贴会议公告' })
  await log.getByRole('button', { name: '编辑' }).click()
  await app.top.getByLabel('服务地点').fill('5 幢门厅')
  await app.tap('保存')
  await expect(app.title).toHaveText('发布成功')
  await app.pressBack()
  await expect(log).toContainText('在5 幢门厅发布')
  await log.getByRole('button', { name: '删除' }).click()
  await app.tap('直接删除')
  await app.tap('确定')
  await expect(log).toHaveCount(0)
})

test("a user who isn't a member of a project gets a message instead of changing its steps", async ({ app }) => {
  await app.login('13800000007')
  await app.open(`${folder}/process/selectNode?code=XM2001&title=业主大会`)
  await step(app, '计票公示').click()
  await app.tap('保存')
  await says(app, '只有项目成员可以修改流程节点')
  await expect(app.title).toHaveText('业主大会')
})

habits('teamwork projects', {
  pages: [
    `${folder}/index`,
    `${folder}/create`,
    `${folder}/create?projectCode=XM2001`,
    `${folder}/process/selectNode?code=XM2001`,
    `${folder}/process/templateNodeSelect?templateCode=MB01`,
  ],
  loads: [
    [`${folder}/index`, paths.page, '锦绣江南花园三期业主大会'],
    [`${folder}/create?projectCode=XM2001`, paths.detail, '锦绣江南花园三期'],
  ],
  changes: {
    'a project is edited': {
      below: `${folder}/index`,
      async make(app) {
        await app.card('锦绣江南花园三期业主大会').getByText('更多').click()
        await app.card('锦绣江南花园三期业主大会').getByText('编辑').click()
        await app.top.getByLabel('项目名称', { exact: true }).fill('三期业主大会（延期）')
        await app.tap('提交')
      },
      path: paths.modify,
      shows: (app) => expect(app.card('三期业主大会（延期）')).toBeVisible(),
    },
  },
})
