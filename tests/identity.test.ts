import { type App, expect, test } from './support'

const home = 'pages/main/tabbar/index/index'
const login = 'pages/main/login/login'
const accounts = '/pages/user/account/account'
const says = (app: App, text: string) => expect(app.page.getByRole('status').getByText(text, { exact: true })).toBeVisible()

test('another account of the same person brings its organisation and its apps to the home tab', async ({ app }) => {
  await app.login()
  await app.top.getByText('更多应用').click()
  await app.top.locator('.app-tile').filter({ hasText: '切换账号' }).click()
  const entries = app.top.locator('.card button')
  await expect(entries).toHaveText(['138****0001(和润物业湖墅片区运营中心)', '138****0003(和润物业西湖片区运营中心)', '138****0010(邻里&乐业社区服务站（#3）)'])
  await entries.first().click()

  // Who the user is now is asked twice if need be.
  await app.next({ path: '/sec/ma/user/info', status: 500 })
  await entries.last().click()
  await says(app, '切换成功')
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/applications/index')
  await expect(app.top.locator('.app-tile')).toHaveText(['切换账号'])
  expect((await app.requests('/sec/ma/user/change')).map(({ body }) => body)).toEqual([{ phone: '13800000010', opId: 1010 }])
  await app.pressBack()
  await expect(app.top.getByText('邻里&乐业社区服务站（#3）')).toBeVisible()
  await expect(app.top.locator('.app-tile')).toHaveText(['切换账号', '更多应用'])
  // Its one app doesn't lead to other organisations.
  await expect(app.top.getByLabel('切换组织')).toHaveCount(0)
})

test('the app goes on for nobody whom it does not know', async ({ app }) => {
  await app.login('13800000001', `/#${accounts}`)
  await app.next({ path: '/sec/ma/user/info', times: 2, drop: true, status: 500 })
  await app.top.getByText('138****0003').click()
  await says(app, '请重新登录')
  await expect.poll(() => app.pages()).toEqual([login])
  expect(await app.stored('token')).toBeNull()
})

test('a switch whose answer got lost is found out, and not made twice', async ({ app }) => {
  await app.login('13800000001', `/#${accounts}`)
  await app.next({ path: '/sec/ma/user/change', drop: true })
  await app.top.getByText('138****0003').click()
  await says(app, '切换成功')
  await expect(app.top.getByText('和润物业西湖片区运营中心')).toBeVisible()
  expect(await app.requests('/sec/ma/user/change')).toHaveLength(1)
})

test('where nobody could tell whether a switch was made, the app finds out, and another choice counts', async ({ app }) => {
  const lost = async () => {
    await app.next({ path: '/sec/ma/user/change', drop: true })
    await app.next({ path: '/sec/ma/user/info', drop: true })
    await app.top.getByText('138****0003').click()
    await says(app, '网络异常，请检查网络后重试')
  }
  await app.login('13800000001', `/#${accounts}`)
  await lost()
  await app.pressBack()
  await expect(app.top.getByText('和润物业西湖片区运营中心')).toBeVisible()

  await app.login('13800000001', `/#${accounts}`)
  await lost()
  await app.top.getByText('138****0010').click()
  await says(app, '切换成功')
  await expect(app.top.getByText('邻里&乐业社区服务站（#3）')).toBeVisible()
})

test('the own organisation is changed from the name on the home tab, and with it the communities', async ({ app }) => {
  await app.login()
  await app.open('/pages/workspace/manage/owner/index')
  await expect(app.top.getByText('锦绣江南花园三期')).toBeVisible()
  await app.pressBack()
  await app.top.getByText('和润物业湖墅片区运营中心').click()
  await expect(app.top.getByText('安居第三方评估监理')).toBeVisible()
  await app.top.getByPlaceholder('请输入组织名称').fill('乐业')
  await app.top.getByPlaceholder('请输入组织名称').press('Enter')
  await expect(app.top.locator('.card button')).toHaveCount(1)
  await app.top.getByText('邻里&乐业社区服务站（#3）').click()
  await says(app, '切换成功')
  await expect.poll(() => app.pages()).toEqual([home])
  await expect(app.top.getByText('邻里&乐业社区服务站（#3）')).toBeVisible()
  await app.open('/pages/workspace/manage/owner/index')
  const communities = async () => (await app.requests('/crm/dm/cust/list')).map(({ body }) => body.communityId)
  await expect.poll(async () => new Set(await communities()).size).toBe(2)
  expect((await communities())[0]).toBe(3001)
})

test("an administrator changes a colleague's organisation and stays in the own one", async ({ app }) => {
  await app.login('13800000001', '/#/pages/user/organize/operator')
  const people = app.top.locator('.staff-row')
  await expect(people).toHaveCount(60)
  await app.top.getByPlaceholder('请输入姓名').fill('若')
  expect(await people.count()).toBe(60)
  await app.tap('搜索')
  await expect(people).toHaveText(['许若溪13800002008和润物业湖墅片区运营中心'])
  await people.click()
  await app.top.getByText('安居第三方评估监理').click()
  await says(app, '切换成功')
  await expect(people).toHaveCount(60)
  await expect(people.filter({ hasText: '许若溪' })).toContainText('安居第三方评估监理')
  expect((await app.requests('/vote/oper/changeOrganize.do'))[0]!.body).toEqual({ agentId: 2005, agentName: '安居第三方评估监理', operId: '3002', operName: '许若溪' })
  await app.pressBack()
  await expect(app.top.getByText('和润物业湖墅片区运营中心')).toBeVisible()
})
