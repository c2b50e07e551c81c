import { habits } from './habits'
import { type App, expect, test } from './support'

const enter = '/eval/app/assign/layer/enter'
const folder = '/pages/workspace/eval/pat/lift'
const units = `${folder}/addrSelectPage?code=XC3001&id=3001`
const lifts = `${folder}/liftListPage?code=XC3001&id=3001&pointCode=DY0301&title=3幢/1单元`

habits('lifts', {
  pages: [units, lifts, `${folder}/editLiftPage?type=add&code=DY0301&key=XC3001&title=3幢/1单元`],
  loads: [[units, '/eval/app/elevator/unit/tree', '1单元'], [lifts, '/eval/app/unit/elevator/list', '1号电梯']],
})

const picture = (name: string) => ({ name, mimeType: 'image/svg+xml', buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>') })

async function choosePhotos(app: App, ...names: string[]) {
  await app.top.getByLabel('添加照片').first().click()
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择').click()
  await (await chooser).setFiles(names.map(picture))
}

const photos = (app: App) => app.top.getByAltText('照片')
const item = (app: App, text: string) => app.top.locator('.result-card').filter({ hasText: text })
const network = (app: App, type: string) => app.page.evaluate((state) => void (window.phone.network = state), type)

/** From the tiles of a project to the items of a group at the first lift of 3幢 1单元. */
async function walk(app: App, group: string) {
  await app.login()
  await app.open('/pages/workspace/eval/pat/modules/evalPreInit?code=XC3001&id=3001&title=承接查验&name=锦绣江南花园三期')
  await app.top.getByText('电梯', { exact: true }).click()
  await app.top.getByRole('button', { name: '1单元' }).click()
  await app.top.getByText('1号电梯').click()
  await app.top.getByText(group).click()
}

async function record(app: App, name: string, text: string, ...names: string[]) {
  await item(app, name).click()
  if (names.length) {
    await choosePhotos(app, ...names)
    await expect(photos(app)).toHaveCount(names.length)
    await expect(app.top.getByText('上传中')).toHaveCount(0)
  }
  await app.top.getByLabel('问题描述').fill(text)
  await app.tap('不合格')
}

/** What the server has at the lift: text, and how many photos can be opened. */
async function stored(app: App) {
  const address = '/eval/app/point/assigndata/tree?assignCode=XC3001&topAssignDataCode=DT&pointCode=DT03011'
  const { data } = await (await fetch(app.server + address, { headers: { 'X-Token': await app.stored('token') } })).json()
  const items: { check: boolean, content: string, imageLst: { url: string }[] }[] = data.flatMap(({ subList }: { subList: object[] }) => subList)
  return Promise.all(items.filter(({ check }) => check).map(async ({ content, imageLst }) =>
    `${content} ${(await Promise.all(imageLst.map(({ url }) => fetch(url)))).filter(({ ok }) => ok).length}`))
}

test('a lift is inspected with and without a network; what waits is uploaded in part and discarded in part', async ({ app, page }) => {
  await walk(app, '机房')
  await record(app, '通风与照明', '风扇不转', '一.svg')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(item(app, '风扇不转')).toContainText('不合格')

  await network(app, 'none')
  await expect(app.top.getByText('当前正处于离线模式')).toBeVisible()
  await record(app, '控制柜', '柜门变形', '二.svg', '三.svg')
  await expect(page.getByText('提交成功,数据已存至本地')).toBeVisible()
  await expect(item(app, '柜门变形')).toContainText('离线')
  await record(app, '曳引机', '异响')
  await expect(item(app, '异响')).toContainText('离线')

  await network(app, 'wifi')
  await expect(app.top.getByText('条离线数据待上传')).toContainText('2')
  await app.tap('立即上传')
  await app.tap('上传')
  await expect(page.getByText('请先选中需要上传的数据')).toBeVisible()
  await app.top.getByLabel('选择控制柜').click()
  await app.tap('上传')
  await expect(page.getByText('本次上传成功1条,失败0条')).toBeVisible()
  await expect(item(app, '柜门变形')).toHaveCount(0)
  await app.top.getByText('全选').click()
  await app.tap('删除')
  await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  await expect(app.title).toHaveText('1单元/1号电梯')
  await expect(app.top.getByText('条离线数据待上传')).toHaveCount(0)
  expect(await stored(app)).toEqual(['风扇不转 1', '柜门变形 2'])
})
