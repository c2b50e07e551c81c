/*
 * Describes the creation of projects and the changes to the nodes and photos of a process, as
 * scenarios for `lostAnswers`. Creation starts on an empty form and uses `choose` for its lists;
 * the other scenarios first switch an existing process to editing with `edit`. Results show either
 * as a message or as a node in the tree.
 */
import { type App, expect } from '../support'
import { lostAnswers } from '../lostAnswers'

const folder = '/pages/workspace/process'
const tree = '/teamwork/project/stages/detail'

/**
 * Finds a node by its exact heading. The corrected name 楼道代表会议 contains the first name 楼道代表会, so a
 * search by part of the name would confuse them. The inner locator starts from `app.page` because
 * `has` is matched inside the node.
 */
const node = (app: App, name: string) =>
  app.top.locator('.stage-node').filter({ has: app.page.getByRole('heading', { name, exact: true }) })
const dialog = (app: App) => app.top.getByRole('dialog')

async function edit(app: App) {
  await app.open(`${folder}/process?code=LC1001`)
  await app.tap('开启编辑')
}

/**
 * Opens a list from its row and picks an entry in the dialog. `first()` takes the topmost match
 * when the row's text occurs more than once.
 */
async function choose(app: App, row: string, entry: string) {
  await app.top.getByText(row, { exact: true }).first().click()
  await dialog(app).getByText(entry).click()
}

lostAnswers('process projects', {
  'a project': {
    async fill(app) {
      await app.open(`${folder}/create`)
      await choose(app, '小区名称', '锦绣江南花园三期')
      await choose(app, '选择模版', '业主委员会换届选举')
    },
    send: (app) => app.tap('确定'),
    path: '/teamwork/project/create',
    lookUp: '/teamwork/project/list',
    shows: (app) => expect(app.page.getByText('创建成功')).toBeVisible(),
    correct: (app) => app.top.getByLabel('项目简介').fill('第四届'),
  },
  'a project with its community': {
    async fill(app) {
      await app.open(`${folder}/create`)
      await app.top.getByText('创建小区').click()
      await app.top.getByLabel('小区名称').fill('竹海人家')
      await choose(app, '选择模版', '承接查验')
    },
    send: (app) => app.tap('确定'),
    path: '/teamwork/project/community/create',
    lookUp: '/teamwork/project/list',
    shows: (app) => expect(app.page.getByText('创建成功')).toBeVisible(),
    correct: (app) => app.top.getByLabel('详细地址').fill('文一西路 9 号'),
  },
  'a node': {
    async fill(app) {
      await edit(app)
      await app.card('筹备组成立').getByText('添加节点').click()
      await app.top.getByText('立即选择模板').click()
      await app.top.getByText('自定义').click()
      await app.top.getByLabel('节点名称').fill('楼道代表会')
    },
    send: (app) => dialog(app).getByRole('button', { name: '确认' }).click(),
    path: '/teamwork/task/stage/create',
    lookUp: tree,
    // The count must be exactly one, so a node that was created twice fails here.
    shows: (app) => expect(node(app, '楼道代表会')).toHaveCount(1),
    correct: (app) => app.top.getByLabel('节点名称').fill('楼道代表会议'),
  },
  'the deletion of a node': {
    async fill(app) {
      await edit(app)
      await node(app, '推荐筹备组成员').getByLabel('删除节点').click()
    },
    send: (app) => dialog(app).getByRole('button', { name: '删除' }).click(),
    path: '/teamwork/task/stage/delete',
    lookUp: tree,
    shows: (app) => expect(app.page.getByText('删除成功')).toBeVisible(),
  },
  'the deletion of a photo': {
    fill: edit,
    // Takes the first photo of the process, whichever it is; the message is checked afterwards,
    // not the photo.
    send: (app) => app.top.getByLabel('删除照片').first().click(),
    answer: '删除',
    path: '/teamwork/file/release',
    lookUp: tree,
    shows: (app) => expect(app.page.getByText('删除成功')).toBeVisible(),
  },
})
