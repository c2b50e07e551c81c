/*
 * Plays the life of a node's contents in a browser: they are recorded, corrected, deleted or
 * linked to a meeting, and the node is completed. A test logs in, opens a page and acts through
 * app, then checks what the page shows and, in places, the request bodies that sent collects.
 * Failures, lost responses and prepared replies are queued with app.next ahead of the step that
 * sends the request, so these lines can't move behind that step. Steps within a test build on the
 * data stored by earlier ones.
 */
import { choosePhotos, photos } from './choosePhotos'
import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const pages = '/pages/workspace/teamwork/items/process'
const project = `${pages}/index?projectCode=XM2001&communityId=3001&title=业主大会`
const notices = `${pages}/nodeContents?nodeCode=XM2001-2-1`
const success = '/pages/workspace/teamwork/worklog/modules/publishSuccess'

const contents = '/teamwork/tk/node/content'
/**
 * A string name matches any part of the accessible name, so a node is found even if its button
 * also carries a state such as 已完成.
 */
const node = (app: App, name: string) => app.top.getByRole('button', { name })
const cards = (app: App) => app.top.locator('.card')
/**
 * The pattern is tied to the start of the name because the button's name goes on with the chosen
 * value, as in 参与人 followed by 林初等4人. The anchor also keeps 文件 from matching the button 上传文件.
 */
const field = (app: App, label: string) => app.top.getByRole('button', { name: new RegExp(`^${label}`) })
const sent = async (app: App, path: string) => (await app.requests(path)).map(({ body }) => body)

habits('teamwork nodes', {
  pages: [
    project,
    notices,
    `${pages}/nodeContents?nodeCode=XM2001-2-3`,
    `${pages}/detail?nodeCode=XM2001-2-3`,
    `${pages}/detail?contentCode=NR3018`,
    `${pages}/relatePoll?nodeCode=XM2001-3-1&communityId=3001&title=召开业主大会`,
    `${pages}/saveSuccess`,
    `${success}?type=save&contentCode=NR3001`,
  ],
  loads: [
    [project, '/teamwork/tk/process/list', '张贴会议公告'],
    [notices, `${contents}/list`, '更换南门公告栏玻璃。'],
    [`${pages}/detail?contentCode=NR3018`, '/teamwork/tk/content/get', '已上传2个文件'],
  ],
  changes: {
    'a content that was mended': {
      below: notices,
      // The text typed here is the one that shows waits for, so both must change together. first()
      // is needed because a click on a locator with several matches fails.
      async make(app) {
        await app.top.getByRole('button', { name: '编辑' }).first().click()
        await app.top.getByLabel('服务内容').fill('公告已全部张贴')
        await app.tap('保存')
      },
      path: `${contents}/modify`,
      shows: (app) => expect(app.top.getByText('公告已全部张贴')).toBeVisible(),
    },
  },
})

test('work at a node is recorded, corrected and deleted, and the node completed', async ({ app, page }) => {
  await app.login()
  await app.open(project)
  await node(app, '业主群答疑').click()
  await expect(app.top.getByText('暂无内容')).toBeVisible()
  await app.tap('新建')
  await expect(app.top.getByRole('textbox', { name: '服务地点' })).toHaveValue('锦绣江南花园三期')

  // If one upload fails, no photo of its batch is added.
  await app.next({ path: '/oss/upload', wait: 1 })
  await app.next({ path: '/oss/upload', status: 500, times: 2 })
  await choosePhotos(app, '群聊1.svg', '群聊2.svg')
  await expect(page.getByText('图片上传失败')).toBeVisible()
  await expect(photos(app)).toHaveCount(0)
  await choosePhotos(app, '群聊1.svg', '群聊2.svg')
  await expect(photos(app)).toHaveCount(2)

  await app.top.getByLabel('服务内容').fill('答复 12 个问题\n其余明天统一答复')
  await field(app, '参与人').click()
  await app.tap('确定')
  await expect(page.getByText('请先选择员工')).toBeVisible()
  await app.top.getByPlaceholder('请输入搜索').fill('无此人')
  await expect(app.top.getByRole('dialog').getByText('暂无数据')).toBeVisible()
  await app.top.getByPlaceholder('请输入搜索').fill('')
  for (const name of ['林初', '顾明远', '方志平', '欧阳静怡']) await app.top.getByRole('button', { name }).click()
  await app.tap('确定')
  // The field shortens the choice to the first name and the count, here 林初 and 4, while the card
  // of the saved content lists all four names.
  await expect(field(app, '参与人')).toContainText('林初等4人')
  await field(app, '开始时间').click()
  await app.tap('确认')
  // The picker is confirmed untouched, so this checks its preset time: the minutes must end in 0.
  // A time ending in :40 passes, one ending in :45 doesn't.
  await expect(field(app, '开始时间')).toContainText(/:\d0$/)
  await field(app, '文件').click()
  // The wait starts before the tap and is awaited after it; if it started later, the event could
  // already have passed.
  const chooser = page.waitForEvent('filechooser')
  await app.tap('上传文件')
  await (await chooser).setFiles({ name: '问答汇总.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') })
  await expect(app.top.getByText('问答汇总.pdf')).toBeVisible()
  await app.tap('确定')
  await expect(field(app, '文件')).toContainText('已上传1个文件')

  // The response gets lost, but the content is stored once.
  await app.next({ path: `${contents}/create`, drop: true })
  await app.tap('保存')
  await expect(app.title).toHaveText('保存成功')
  // An expected array with one element also fixes the number of requests, since toMatchObject
  // compares the lengths of arrays. The start time is sent with seconds, so a chosen 09:40 becomes
  // 09:40:00.
  expect(await sent(app, `${contents}/create`)).toMatchObject([
    { nodeCode: 'XM2001-2-3', status: 1, endDate: '', startDate: expect.stringMatching(/:\d0:00$/) },
  ])
  await app.tap('返回')
  await expect(app.title).toHaveText('业主群答疑')
  await expect(cards(app)).toHaveCount(1)
  await expect(cards(app)).toContainText('@林初、顾明远、方志平、欧阳静怡')

  await app.tap('编辑')
  await app.top.getByLabel('删除照片').first().click()
  await app.top.getByLabel('服务内容').fill('全部答复')
  await app.next({ path: `${contents}/modify`, code: '9999', msg: '服务繁忙' })
  await app.tap('保存')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  // After the refusal the page loads again: a colleague may have changed the record.
  await app.allLoaded()
  // One of the two photos was deleted before the refused save. Still 1 photo after the reload
  // means that the user's corrections outlive it, and the next tap on 保存 can send them again.
  await expect(photos(app)).toHaveCount(1)
  await app.tap('保存')
  await expect(app.title).toHaveText('保存成功')
  await app.tap('返回')
  await expect(cards(app)).toContainText('全部答复')
  await expect(photos(app)).toHaveCount(1)

  await app.next({ path: `${contents}/del`, code: '9999', msg: '' })
  await app.tap('删除')
  await app.tap('确定')
  await expect(page.getByText('删除失败')).toBeVisible()
  await app.tap('删除')
  await app.tap('确定')
  await expect(app.top.getByText('暂无内容')).toBeVisible()
  await app.tap('将该节点设为已完成')
  await app.tap('确定')
  await expect(app.top.getByRole('button', { name: '将该节点设为已完成' })).toHaveCount(0)
  await app.pressBack()
  // The last open node is completed, so the process is no longer active and its nodes are folded.
  await node(app, '宣传公告').click()
  await expect(node(app, '业主群答疑').getByLabel('已完成')).toBeVisible()
})

// Both reloads of the project fail, but what came before differs. After a mere visit to the node
// the old list stays usable; after the completion the page asks for 重新加载, because the old list
// would show the node as open.
test('a node that was just completed never shows as open, even if its project fails to reload', async ({ app, page }) => {
  const path = '/teamwork/tk/process/list'
  await app.login()
  await app.open(project)
  await node(app, '业主群答疑').click()
  await expect(app.top.getByText('暂无内容')).toBeVisible()
  // Without a change the shown data stay after a failed reload.
  await app.next({ path, status: 500 })
  await app.pressBack()
  await expect(page.getByText('服务调用失败')).toBeVisible()
  await node(app, '业主群答疑').click()
  await app.tap('将该节点设为已完成')
  await app.tap('确定')
  await expect(app.top.getByRole('button', { name: '将该节点设为已完成' })).toHaveCount(0)
  await app.next({ path, status: 500 })
  await app.pressBack()
  await app.tap('重新加载')
  await node(app, '宣传公告').click()
  await expect(node(app, '业主群答疑').getByLabel('已完成')).toBeVisible()
})

test('a correction of a content keeps its visibility and its documents', async ({ app, page }) => {
  await app.login()
  await app.next({ path: '/teamwork/tk/content/get', status: 500 })
  await app.open(`${pages}/detail?contentCode=NR3002`)
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Without the stored content there is nothing to correct, and the missing button keeps an
  // unloaded form from overwriting it.
  await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
  await app.tap('重新加载')
  // This content already has as many photos as allowed, so the album gives a message in place of a
  // file choice. Saving it unchanged must still work at the limit.
  await app.tap('添加照片')
  await page.getByText('从相册选择').click()
  await expect(page.getByText('最多只能上传20张图片，请删除部分图片后再上传')).toBeVisible()
  await app.tap('保存')
  await expect(app.title).toHaveText('保存成功')
  await app.open(`${pages}/detail?contentCode=NR3018&nodeType=2`)
  await field(app, '文件').click()
  expect(await inTheHand(app)).toEqual([])
  await app.tap('确定')
  await app.tap('保存')
  await expect(app.title).toHaveText('保存成功')
  await app.open(`${pages}/nodeContents?nodeCode=XM2001-1-3`)
  await expect(app.top.getByText('草案修订说明.pdf')).toBeVisible()

  // The request for a new content contains the name and address of its first document, but not the document's code.
  const document = { name: '修订稿.pdf', url: 'https://files.example.com/1.pdf' }
  const detail = { modifyAuthFlag: true, communityName: '翠湖雅集', content: { fileList: [{ ...document, code: 'F1' }] } }
  await app.next({ path: '/teamwork/tk/node/detail/get', times: 2, body: { code: '0000', data: detail } })
  await app.open(`${pages}/detail?nodeCode=XM2001-1-3&nodeType=2`)
  await app.tap('保存')
  await expect(app.title).toHaveText('保存成功')
  const [created] = await sent(app, `${contents}/create`)
  expect(created).toMatchObject({ ...document, fileList: [document] })
  // toMatchObject ignores additional properties, so the missing code needs a check of its own.
  expect(created).not.toHaveProperty('code')

  // This user sees the content NR3002 only through a tag, which the correction above has kept.
  await app.login('13800000007')
  await app.open(notices)
  await expect(app.top.getByText(/解答业主提问 31 人次/)).toBeVisible()
})

test('the contents of a node have no buttons if the response names no right to change them', async ({ app }) => {
  await app.login()
  const nodeContentList = [{ code: 'NR1', content: { describe: '公告已张贴' } }]
  await app.next({ path: `${contents}/list`, body: { code: '0000', data: { nodeContentList } } })
  await app.open(notices)
  // The text must show before the buttons are counted: a page that is still empty has no buttons
  // either, and the check would pass too early.
  await expect(app.top.getByText('公告已张贴')).toBeVisible()
  await expect(app.top.getByRole('button', { name: /编辑|删除/ })).toHaveCount(0)
})

test('the camera opens once the user has entered the place, which is printed on the photo', async ({ app, page, context }) => {
  await context.grantPermissions(['camera', 'geolocation'])
  await app.login()
  await app.open(`${pages}/detail?nodeCode=XM2001-2-3`)
  await app.top.getByRole('textbox', { name: '服务地点' }).fill(' ')
  await app.top.getByLabel('添加照片').click()
  await page.getByText('拍摄', { exact: true }).click()
  const dialog = app.top.locator('.van-dialog')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('请输入服务地点')).toBeVisible()
  // The blanks around the place are cut off: the form must end up with exactly 3幢门厅, since
  // toHaveValue compares the whole value.
  await dialog.getByRole('textbox').fill(' 3幢门厅 ')
  await dialog.getByRole('button', { name: '确定' }).click()
  await expect(app.top.getByRole('list', { name: '水印' })).toContainText('3幢门厅')
  await app.tap('拍照')
  await app.top.getByRole('button', { name: '✓' }).click()
  await expect(photos(app)).toHaveCount(1)
  await expect(app.top.getByRole('textbox', { name: '服务地点' })).toHaveValue('3幢门厅')
})

test('a vote node is linked to a meeting, then to another meeting', async ({ app, page }) => {
  await app.login()
  await app.open(project)
  await node(app, '投票表决').click()
  await node(app, '补充表决').click()
  // Without a linked meeting the page has no content, so closing the choice also closes the page.
  await app.tap('关闭')
  await expect(app.title).toHaveText('业主大会')
  await node(app, '补充表决').click()
  await app.tap('确认')
  await expect(page.getByText('请选择活动')).toBeVisible()
  await app.top.getByRole('button', { name: /选聘物业服务企业/ }).click()
  await app.next({ path: `${contents}/create`, code: '9999', msg: '该活动已被关联' })
  await app.tap('确认')
  await expect(page.getByText('该活动已被关联')).toBeVisible()
  // After the refusal the page loads again: a colleague may have changed the record.
  await app.allLoaded()
  // The link is stored even if the page then fails to load.
  await page.route(`**${contents}/create`, async (call) => {
    // The failure is queued while the create request passes, so that the load after it meets the
    // failure and no earlier one uses it up. The fallback call then passes the request on to the
    // handlers registered earlier, or to the network.
    await app.next({ path: `${contents}/list`, status: 500 })
    await call.fallback()
  })
  await app.tap('确认')
  await app.tap('重新加载')
  await expect(cards(app)).toContainText('关于选聘物业服务企业并签订服务合同的表决')

  await app.tap('重新选择')
  await app.top.getByRole('searchbox').fill('议事规则')
  await app.top.getByRole('button', { name: /业主大会议事规则修订/ }).click()
  await app.tap('确认')
  await expect(cards(app)).toContainText('业主大会议事规则修订')
  // The second choice changes the stored link instead of adding one: it goes to the modify path
  // and has to name the content by its code.
  const [{ code }] = await sent(app, `${contents}/modify`)
  expect(code).toBeTruthy()
  await app.pressBack()
  await expect(app.title).toHaveText('业主大会')
})
