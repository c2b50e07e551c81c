import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const folder = '/pages/workspace/process'
const load = '/teamwork/template/common/params'
const modify = `${load}/modify`
const refusal = { code: '2001', msg: '服务繁忙' }

const says = (app: App, text: string) => expect(app.page.getByText(text, { exact: true })).toBeVisible()
const tab = (app: App, name: string) => app.top.getByRole('tab', { name }).click()
const field = (app: App, name: string) => app.top.getByRole('textbox', { name, exact: true })
const lastSaved = async (app: App) => (await app.requests(modify)).pop()!.body

test("the first save sends the project's code, and only saved data stay", async ({ app, page }) => {
  await app.login('13800000001', `/#${folder}/process?code=LC1005`)
  await app.tap('项目信息')
  await expect(app.card('项目议题')).toContainText('暂无')
  await expect(app.top.getByText('添加')).toHaveCount(0)
  await app.tap('开启修改')
  await app.card('项目议题').getByText('添加').click()
  await field(app, '项目议题1').fill('选举业主委员会')

  const add = async (...names: string[]) => {
    const chooser = page.waitForEvent('filechooser')
    await app.card('议事规则').getByText('添加').click()
    await (await chooser).setFiles(names.map((name) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from(name) })))
  }
  await app.next({ path: '/oss/upload', status: 502, times: 2 })
  await add('草案.pdf')
  await says(app, '文件上传失败，请重试')
  await add('议事规则.pdf', '说明.docx')
  await expect(app.card('议事规则').getByLabel(/^删除/)).toHaveCount(2)

  await tab(app, '小区信息')
  await field(app, '规划总户数').fill('320')
  await app.card('组团信息').getByLabel('添加组团').click()
  await expect(app.card('组团信息').getByRole('button')).toHaveCount(2)
  await app.card('组团信息').getByLabel('删除组团1').click()
  await tab(app, '联系信息')
  await app.top.getByText('默认联系人类型').click()
  await app.top.getByRole('dialog').getByRole('button', { name: '确定' }).click()

  // After a refusal the typed data stay.
  await app.next({ path: modify, ...refusal })
  await app.tap('保存')
  await says(app, refusal.msg)
  await app.top.getByRole('button', { name: '保存' }).dblclick()
  await says(app, '修改成功')
  await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)
  await expect(app.top.getByText('社区联系人', { exact: true })).toBeVisible()
  expect(await app.requests(modify)).toHaveLength(2)
  const saved = await lastSaved(app)
  expect(saved).toMatchObject({
    projectCode: 'LC1005',
    projectType: 2,
    villageInfo: { totalHouse: 320, totalShopHouse: 0, earlyProperty: 0 },
    processContactInfo: { defaultFlag: 1 },
    abstractInfo: {
      voteTitles: ['选举业主委员会'],
      communityRules: [
        { name: '议事规则.pdf', url: expect.stringMatching(/\/date\/\d{6}\/\d+\/process\/LC1005\/files\//) },
        { name: '说明.docx' },
      ],
    },
  })
  expect(saved.villageInfo).not.toHaveProperty('groupInfos')

  // Both buttons that leave the edit mode restore the saved data. One of them asks first, and also loads the data again.
  const question = app.top.getByRole('dialog').filter({ hasText: '当前页的修改还未保存，是否保存？' })
  await tab(app, '小区信息')
  for (const [way, loads] of [
    ['取消', 1],
    ['关闭修改', 2],
  ] as const) {
    const before = (await app.requests(load)).length
    await app.tap('开启修改')
    await field(app, '规划总户数').fill('5')
    if (way === '关闭修改') {
      await app.tap(way)
      await expect(question).toBeVisible()
      // A tap beside the question goes on editing.
      await page.mouse.click(195, 20)
      await expect(question).toBeHidden()
      await expect(field(app, '规划总户数')).toHaveValue('5')
      await app.next({ path: load, ...refusal })
    }
    await app.tap(way)
    if (way === '关闭修改') await question.getByRole('button', { name: '不保存' }).click()
    await expect(app.top.getByText('320', { exact: true })).toBeVisible()
    await expect.poll(async () => (await app.requests(load)).length).toBe(before + loads)
  }
  await app.tap('开启修改')
  await field(app, '规划总户数').fill('330')
  await app.tap('关闭修改')
  await question.getByRole('button', { name: '保存', exact: true }).click()
  await says(app, '修改成功')
  await expect(app.top.getByText('330', { exact: true })).toBeVisible()
  await app.tap('开启修改')
  await app.tap('关闭修改')
  await expect(app.top.getByRole('button', { name: '开启修改' })).toBeVisible()
})

test("a failed load shows no empty form and doesn't start the edit mode", async ({ app }) => {
  await app.login()
  await app.next({ path: load, ...refusal })
  await app.open(`${folder}/infoSetting?code=LC1001&communityId=3001`)
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(app.card('项目议题')).toHaveCount(0)
  await app.tap('重新加载')
  await expect(app.card('项目议题')).toContainText('选举第四届')

  await app.next({ path: load, ...refusal })
  await app.tap('开启修改')
  await says(app, refusal.msg)
  await expect(app.card('项目议题')).toContainText('选举第四届')
  await expect(app.top.getByRole('button', { name: '保存' })).toHaveCount(0)

  // An unchanged save sends all loaded data back.
  await app.tap('开启修改')
  await app.tap('保存')
  await says(app, '修改成功')
  const { data } = await app.page.evaluate(
    (path) =>
      fetch(`${path}?projectCode=VS1001&type=1`, { headers: { 'X-Token': JSON.parse(localStorage.getItem('corvane:token')!) } }).then(
        (answer) => answer.json(),
      ),
    load,
  )
  /** Removes the fields that are "" or null: both mean an empty field. */
  const filled = (record: object) => JSON.parse(JSON.stringify(record), (_key, value) => (value === '' ? undefined : (value ?? undefined)))
  expect(filled(await lastSaved(app))).toEqual(filled({ ...data, projectCode: 'LC1001', projectType: 2 }))
})

test('the page shows saved data even if the response got lost or arrived late', async ({ app }) => {
  const address = `${folder}/infoSetting?code=LC1001&communityId=3001`
  const change = async (count: string) => {
    await tab(app, '小区信息')
    await app.tap('开启修改')
    await field(app, '规划总户数').fill(count)
  }
  await app.login()
  await app.open(address)
  await change('801')
  await app.next({ path: modify, drop: true })
  const before = (await app.requests(load)).length
  await app.tap('保存')
  await expect.poll(async () => (await app.requests(load)).length).toBeGreaterThan(before)
  await expect(field(app, '规划总户数')).toHaveValue('801')
  await app.tap('取消')
  await expect(app.top.getByText('801', { exact: true })).toBeVisible()

  await change('802')
  await app.next({ path: modify, hold: true })
  await app.tap('保存')
  await app.pressBack()
  await app.open(address)
  await tab(app, '小区信息')
  await expect(app.top.getByText('801', { exact: true })).toBeVisible()
  await app.release()
  await expect(app.top.getByText('802', { exact: true })).toBeVisible()
})

test('a meeting leads to its own information, where a tap calls and a swipe changes the tab', async ({ app }) => {
  await app.login('13800000007', '/#/pages/workspace/vote/detail/activity/modules/detail?id=1001&code=VS1001&communityId=3001')
  await app.top.getByText('项目资料').click()
  await expect(app.card('项目议题')).toContainText('选举第四届')
  await expect(app.top.getByText('开启修改')).toHaveCount(0)
  expect((await app.requests(load)).pop()!.query).toEqual({ projectCode: 'VS1001', type: '1', projectType: '2', communityId: '3001' })

  const chosen = (name: string) => expect(app.top.getByRole('tab', { selected: true })).toHaveText(name)
  await app.swipe(150)
  await chosen('项目简介')
  await app.swipe(-100)
  await chosen('项目简介')
  await app.swipe(-150)
  await app.swipe(-150)
  await chosen('联系信息')
  await app.page.evaluate(() => (window.phone.answers['dial.call'] = { fail: { errMsg: '设备没有插入电话卡' } }))
  await app.top.getByText('物业经理联系方式').click()
  await says(app, '设备没有插入电话卡')
  await app.top.getByText('业委会委员联系方式', { exact: true }).click()
  expect((await app.asked('dial')).map(({ data }) => data)).toEqual([{ phoneNumber: '13800006634' }])
  for (const name of ['公章信息', '业委会信息', '业委会信息']) {
    await app.swipe(-150)
    await chosen(name)
  }
})

test('each tab can be filled in on a small phone', async ({ app, page }) => {
  // The window is as long as the longest tab, so that the check covers the whole tab.
  await page.setViewportSize({ width: 360, height: 3800 })
  await app.login('13800000001', `/#${folder}/infoSetting?code=LC1001&communityId=3001`)
  await app.tap('开启修改')
  await expect(app.top.getByRole('button', { name: '保存' })).toBeVisible()
  for (const name of ['项目简介', '小区信息', '联系信息', '公章信息', '业委会信息']) {
    await tab(app, name)
    expect.soft(await inTheHand(app), name).toEqual([])
  }
})

habits('project information', {
  pages: [`${folder}/infoSetting?code=LC1001&communityId=3001`],
  loads: [[`${folder}/infoSetting?code=LC1001&communityId=3001`, load, '项目议题']],
})
