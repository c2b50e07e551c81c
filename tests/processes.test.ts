import type { StageNodeChange } from '../src/common/api/processes'
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const folder = '/pages/workspace/process'
const tree = '/teamwork/project/stages/detail'
const change = '/teamwork/project/stages/change'

const says = (app: App, text: string) => expect(app.page.getByText(text, { exact: true })).toBeVisible()
const project = (app: App, name: string) => app.top.locator('.process-card').filter({ hasText: name })
const node = (app: App, name: string) =>
  app.top.locator('.stage-node').filter({ has: app.page.getByRole('heading', { name, exact: true }) })
const dialog = (app: App) => app.top.getByRole('dialog')

async function choose(app: App, row: string, entry: string) {
  await app.top.getByText(row, { exact: true }).first().click()
  await dialog(app).getByText(entry).click()
}

test('a new project leads from its template to a node with record, photos and documents', async ({ app, page }) => {
  test.slow()
  await app.login('13800000001', `/#${folder}/indexbox`)
  await app.tap('新建')
  await expect(app.top.getByText('浙江省/杭州市/余杭区')).toBeVisible()
  await app.tap('确定')
  await says(app, '请先选择小区')
  await choose(app, '小区名称', '锦绣江南花园三期')
  await expect(app.top.getByText('浙江省/杭州市/拱墅区')).toHaveCount(1)
  await app.tap('确定')
  await says(app, '请先选择模版')
  await choose(app, '选择模版', '业主委员会换届选举')
  // The response gets lost, but the list already shows the project.
  await app.next({ path: '/teamwork/project/create', drop: true })
  await app.top.getByRole('button', { name: '确定' }).dblclick()
  await says(app, '创建成功')
  await expect(app.top.getByRole('searchbox')).toBeVisible()
  expect(await app.requests('/teamwork/project/create')).toHaveLength(1)
  await expect(project(app, '锦绣江南花园三期业主委员会换届选举')).toHaveCount(1)

  // Phone keyboards add a blank after a word.
  await app.top.getByRole('searchbox').fill('锦绣江南花园三期业主委员会换届选举 ')
  await app.top.getByRole('searchbox').press('Enter')
  await expect(project(app, '换届')).toHaveCount(1)
  await project(app, '换届').click()
  await app.tap('开启编辑')

  const section = app.card('筹备组成立')
  await section.getByText('添加节点').click()
  await dialog(app).getByRole('button', { name: '确认' }).click()
  await says(app, '请先选择节点模板')
  await app.top.getByText('立即选择模板').click()
  await app.top.getByText('自定义').click()
  await app.top.getByLabel('节点名称').fill('楼道代表会')
  await dialog(app).getByRole('button', { name: '确认' }).click()
  await says(app, '添加成功')
  await expect(section.getByRole('heading', { level: 3 })).toHaveText(['推荐筹备组成员', '街道办事处备案', '楼道代表会'])

  const meeting = node(app, '楼道代表会')
  await meeting.getByLabel('修改节点记录').click()
  await dialog(app).getByRole('textbox').fill('12 幢已推荐 2 人\n其余周五前报来')
  await dialog(app).getByRole('button', { name: '确认' }).click()
  await expect(meeting).toContainText('其余周五前报来')

  // If the upload of a photo fails, the node gets no photo.
  const add = async (button: string, source: string | undefined, ...names: string[]) => {
    const chooser = page.waitForEvent('filechooser')
    await meeting.getByLabel(button).click()
    if (source) await app.top.getByText(source).click()
    await (await chooser).setFiles(names.map((name) => ({ name, mimeType: 'image/png', buffer: Buffer.from(name) })))
  }
  const relate = '/teamwork/file/relate'
  await app.next({ path: '/oss/upload', status: 502, times: 2 })
  await add('添加照片', '从相册选择', '会场.png')
  await says(app, '图片上传失败')
  expect(await app.requests(relate)).toHaveLength(0)
  await add('添加照片', '从相册选择', '会场.png', '签到.JPG')
  await says(app, '保存成功')
  await expect(meeting.getByAltText('照片')).toHaveCount(2)
  // The response gets lost, but the node has the document.
  await app.next({ path: relate, drop: true })
  await add('上传文件', undefined, '代表名单.docx')
  await meeting.getByText('全部 (1)').click()
  await expect(meeting.getByText('代表名单.docx')).toBeVisible()
  const related = await app.requests(relate)
  expect(related.map(({ body }) => body)).toMatchObject([
    {
      type: 2,
      relateType: 1,
      fileInfos: [
        { fileName: '会场.png', size: 10 },
        { fileName: '签到.JPG', size: 10 },
      ],
    },
    { fileInfos: [{ fileName: '代表名单.docx' }] },
  ])
  await meeting.getByLabel('删除照片').first().click()
  await app.tap('删除')
  // The user chooses the status before the page shows that the photo has gone.
  await meeting.getByLabel('状态').click()
  await dialog(app).getByText('进行中').click()
  await expect(meeting.getByLabel('状态')).toContainText('进行中')
  await expect(meeting.getByAltText('照片')).toHaveCount(1)
})

test('nodes can be changed on a weak network, and no change undoes the previous change', async ({ app }) => {
  await app.login('13800000001', `/#${folder}/process?code=LC1001`)
  const check = node(app, '业主清册与专有部分面积核对')
  await check.getByText('进行中').click()
  await expect(app.top.getByText('取消', { exact: true })).toHaveCount(0)
  await app.tap('开启编辑')

  expect(await inTheHand(app)).toEqual([])

  // The server has saved the status, but neither the response nor the new tree arrives.
  await app.next({ path: change, drop: true })
  await app.next({ path: tree, code: '2001', msg: '服务繁忙', times: 2 })
  await check.getByLabel('状态').click()
  await dialog(app).getByText('已完成').click()
  await says(app, '网络异常，请检查网络后重试')
  await expect(check.getByLabel('状态')).toContainText('进行中')

  // After a refusal the text stays in its dialog.
  await check.getByLabel('修改节点记录').click()
  await dialog(app).getByRole('textbox').fill('全部核对完毕')
  await app.next({ path: change, code: '2001', msg: '节点已锁定' })
  const confirm = dialog(app).getByRole('button', { name: '确认' })
  await confirm.click()
  await says(app, '节点已锁定')
  await expect(dialog(app).getByRole('textbox')).toHaveValue('全部核对完毕')

  // This request contains the saved status, though the page still showed the old status when the dialog opened.
  await confirm.click()
  await expect(check).toContainText('全部核对完毕')
  await expect(check.getByLabel('状态')).toContainText('已完成')

  const later = node(app, '选票印制与加盖骑缝章')
  await later.getByLabel('修改节点描述').click()
  await dialog(app).getByRole('textbox').fill('已付定金')
  await confirm.click()
  await expect(later).toContainText('已付定金')
  const { body } = (await app.requests(change)).pop()!
  expect(body).toMatchObject({ projectCode: 'LC1001', status: 1, endTime: '', remark: '已付定金', describe: '' })
  expect(body.startTime).toMatch(/^\d{4}-\d\d-\d\d 00:00:00$/)
})

test("a change to a node's record is merged with colleagues' changes, also while the dialog is open", async ({ app }) => {
  await app.login('13800000001', `/#${folder}/process?code=LC1001`)
  await app.tap('开启编辑')
  const check = node(app, '业主清册与专有部分面积核对')
  await expect(check).toContainText('其余各幢周五前完成。')
  const { post } = await colleagueOf(app, '13800000001')
  const of = { projectCode: 'LC1001', stageCode: 'LC1001-N03', startTime: '', endTime: '', remark: '' }
  const meanwhile = (changed: Partial<StageNodeChange>) => post(change, { ...of, status: 2, ...changed })

  await meanwhile({ describe: '3、5 幢已完成。\n8 幢已完成。' })
  await check.getByLabel('修改节点记录').click()
  const text = dialog(app).getByRole('textbox')
  await expect(text).toHaveValue('3、5 幢已完成。\n8 幢已完成。')
  await meanwhile({ describe: '3、5 幢已完成。\n8 幢已完成。\n9 幢已完成。', status: 3 })
  await text.fill('3、5 幢已完成。\n8 幢还差 2 户。')
  await dialog(app).getByRole('button', { name: '确认' }).click()
  await expect(check).toContainText('8 幢还差 2 户。')
  expect((await app.requests(change)).pop()!.body).toEqual({ ...of, status: 3, describe: '3、5 幢已完成。\n8 幢还差 2 户。\n9 幢已完成。' })
})

test('a swipe changes the stage, but not past the first and last stage', async ({ app }) => {
  await app.next({ path: tree, code: '2001', msg: '服务繁忙' })
  await app.login('13800000007', `/#${folder}/process?code=LC1001`)
  // "项目信息" needs the project's community, which only the tree names.
  await expect(app.top.getByText('服务繁忙').first()).toBeVisible()
  await expect(app.top.getByText('项目信息')).toHaveCount(0)
  await app.tap('重新加载')
  const stage = app.top.getByRole('heading', { level: 2 }).first()
  await expect(stage).toHaveText('会前筹备')
  await expect(app.top.getByText('开启编辑')).toHaveCount(0)
  await app.swipe(150)
  await expect(stage).toHaveText('会前筹备')
  await app.swipe(-100)
  await expect(stage).toHaveText('会前筹备')
  for (const name of ['会议召开与投票', '结果公示与备案', '印章与资料移交', '印章与资料移交']) {
    await app.swipe(-150)
    await expect(stage).toHaveText(name)
  }
  await expect(app.top.locator('.card')).toHaveCount(0)
})

test('a project creates a new community in the region that the page shows', async ({ app }) => {
  await app.login('13800000001', `/#${folder}/create`)
  const area = (text: string) => expect(app.top.getByText(text, { exact: true })).toHaveCount(1)
  await choose(app, '小区名称', '左岸花园')
  await area('江苏省/南京市/建邺区')
  await app.top.getByText('创建小区').click()
  await area('浙江省/杭州市/余杭区')
  await app.top.getByText('创建小区').click()
  await area('江苏省/南京市/建邺区')
  await app.allLoaded()
  await app.next({ path: '/teamwork/template/process/list', code: '2001', msg: '服务繁忙' })
  await app.top.getByText('创建小区').click()

  // Templates that failed to load can be loaded again. Confirming the unchanged region doesn't load other templates.
  await app.top.getByText('选择地区').click()
  await expect(dialog(app).getByText('余杭区')).toBeVisible()
  await dialog(app).getByRole('button', { name: '确定' }).click()
  await app.top.getByText('选择模版').click()
  await app.tap('重新加载')
  await expect(dialog(app).getByText('承接查验')).toBeVisible()
  await app.pressBack()
  await expect(dialog(app)).toHaveCount(0)

  // A street without villages can be chosen by itself.
  await app.top.getByText('街道社区').click()
  await app.top.getByText('百丈镇').click()
  await app.allLoaded()
  await expect(app.top.getByText('葛巷社区')).toHaveCount(0)
  await dialog(app).getByRole('button', { name: '确定' }).click()
  await expect(dialog(app)).toHaveCount(0)
  await area('百丈镇')
  await app.top.getByLabel('小区名称').fill('竹海人家')
  await app.tap('确定')
  await says(app, '请选择项目模版')
  await choose(app, '选择模版', '承接查验')
  await app.tap('确定')
  await says(app, '创建成功')
  const { body } = (await app.requests('/teamwork/project/community/create')).pop()!
  expect(body).toMatchObject({ communityName: '竹海人家', regionId: 330110, streetName: '百丈镇', villageId: '', contactPhone: '' })

  await app.open('/pages/workspace/manage/community/communityAuditPage')
  await expect(app.card('竹海人家')).toContainText('未审核')
})

test('the list is filtered by state and name, and a long press shares a project', async ({ app, page }) => {
  await app.login('13800000001', `/#${folder}/indexbox`)
  const cards = app.top.locator('.process-card')
  await expect(cards).toHaveCount(20)
  expect((await app.requests('/teamwork/project/list'))[0].query).toMatchObject({ archive: '2', title: '', state: '1', type: '1' })
  await expect(cards.first()).toContainText('锦绣江南花园三...')
  await expect(project(app, '金水湾业主')).toContainText('金水湾A&B区')
  await expect(project(app, '金水湾业主')).toContainText('(已完成:45%)')
  await expect(project(app, '3 幢外墙')).not.toContainText('%')

  await cards.first().dispatchEvent('touchstart', { touches: [{ identifier: 0, pageX: 90, pageY: 200 }] })
  await app.top.getByText('微信好友').click()
  const [shared] = await app.asked('share')
  expect(shared!.data).toMatchObject({ title: '流程进度分享', href: `${app.server}/vote/mweb/#/process/detail/LC1001` })

  await app.tap('筛选')
  await app.top.getByText('已归档', { exact: true }).click()
  await expect(cards).toHaveCount(4)
  await app.top.getByRole('searchbox').fill('没有这个')
  await app.top.getByRole('searchbox').press('Enter')
  await says(app, '项目列表为空')
  await expect(page.getByText('人家是有底线的')).toHaveCount(0)

  // Another button also applies the search text, without its outer blanks.
  await app.top.getByRole('searchbox').fill('')
  await app.top.getByRole('searchbox').pressSequentially(' 金水湾 业主 ')
  await expect(app.top.getByRole('searchbox')).toHaveValue(' 金水湾 业主 ')
  await app.tap('筛选')
  await app.top.getByText('全部', { exact: true }).click()
  const asked = async () => (await app.requests('/teamwork/project/list')).pop()!.query
  await expect.poll(asked).toMatchObject({ archive: '-1', title: '金水湾 业主' })
})

habits('process projects', {
  pages: [`${folder}/indexbox`, `${folder}/process?code=LC1001`, `${folder}/create`],
  loads: [
    [`${folder}/indexbox`, '/teamwork/project/list', '金水湾业主委员会换届'],
    [`${folder}/process?code=LC1001`, tree, '推荐筹备组成员'],
  ],
})
