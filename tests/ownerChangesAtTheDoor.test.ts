import { type App, expect, test } from './support'

const houses = '/pages/workspace/vote/offline/index?code=VS1201'
const query = '/poll/visit/owner/query'
const change = '/poll/visit/owner/change'

const houseCard = (app: App, house: string) => app.top.locator('.card').filter({ hasText: house })

async function search(app: App, text: string) {
  await app.open(houses)
  await app.top.getByRole('searchbox').fill(text)
  await app.top.getByRole('searchbox').press('Enter')
}

test('new owners are requested at the door for two of their houses, and apply once the office has approved them', async ({ app, page }) => {
  await app.login()
  await search(app, '商铺')
  await houseCard(app, '商铺A&B').getByRole('button', { name: '拜访记录' }).click()
  await app.tap('更新拜访记录')
  await app.tap('业主变更')
  await expect(app.top.getByLabel('业主姓名', { exact: true })).toHaveValue('苏曼青')
  // On a small phone the row shows a whole landline number beside its buttons.
  const second = app.top.getByLabel('手机号码2', { exact: true })
  await page.setViewportSize({ width: 360, height: 640 })
  await second.fill('0571-88000268')
  expect(await second.evaluate((field) => field.scrollWidth - field.clientWidth)).toBe(0)
  await app.tap('添加业主姓名')
  await app.top.getByLabel('业主姓名2', { exact: true }).fill('程远')
  await app.tap('删除手机号码2')
  await app.top.getByLabel('手机号码', { exact: true }).fill('770')
  await app.tap('提交')
  await expect(page.getByText('请输入正确的手机号码')).toBeVisible()
  await app.top.getByLabel('手机号码', { exact: true }).fill('13800007709')

  await app.top.getByText('请选择凭证类型').click()
  await app.tap('购房合同')
  await app.tap('查看样例')
  await expect(app.top.getByAltText('购房合同样例')).toBeVisible()
  await app.pressBack()
  await app.next({ path: '/oss/upload', hold: true })
  page.once('filechooser', (chooser) => chooser.setFiles('public/static/images/photos/vote-success.png'))
  await app.tap('添加照片')
  await app.top.getByText('从相册选择').click()
  await expect(app.top.getByText('上传中')).toBeVisible()
  await app.tap('提交')
  await expect(page.getByText('请等待图片上传完成')).toBeVisible()
  await app.release()
  await expect(app.top.getByText('上传中')).toBeHidden()

  // After a refusal the chosen houses stay.
  await app.tap('提交')
  await app.top.getByRole('button', { name: '1幢2单元302室' }).click()
  await expect(app.top.getByText('已选择：1个')).toBeVisible()
  const submit = app.top.locator('.sheet').getByRole('button', { name: '提交' })
  await app.next({ path: change, code: '2001', msg: '服务繁忙' })
  await submit.click()
  await expect(page.getByText('服务繁忙')).toBeVisible()
  // The chosen houses also stay while the user corrects the form.
  await app.pressBack()
  await app.tap('提交')
  await expect(app.top.getByText('已选择：1个')).toBeVisible()
  await submit.dblclick()
  await expect(page.getByText('提交成功')).toBeVisible()
  const sent = await app.requests(change)
  expect(sent).toHaveLength(2)
  expect(sent[1].body).toMatchObject({
    subjectCode: 'VS1201',
    totalName: ['苏曼青', '程远'],
    totalPhone: ['13800007709'],
    authType: 2,
    reason: '所填资料与官方不符',
    custList: [{ buildArea: '118.62' }],
    proofImg: [expect.stringContaining('/meta/community/3031/ownerChange/images/')],
  })

  // The visit continues with the new owners. The lists keep the old owners until the office has approved the change.
  await expect(app.title).toHaveText('更新拜访记录')
  await expect(app.top.getByText('苏曼青/程远')).toBeVisible()
  await app.open('/pages/workspace/manage/owner/applyCheck/index?communityId=3031&name=A')
  await houseCard(app, '商铺A&B').click()
  await app.tap('通过')
  await app.tap('确认')
  await expect(page.getByText('审核完成')).toBeVisible()
  await search(app, '程远')
  await expect(houseCard(app, '苏曼青/程远')).toHaveCount(1)
  await expect(houseCard(app, '商铺A&B')).toBeVisible()
})

test("a change names its household even if the owner's data failed to load", async ({ app, page }) => {
  await app.next({ path: query, code: '2001', msg: '服务繁忙' })
  await app.login()
  await search(app, '1幢1单元102室')
  await houseCard(app, '1幢1单元102室').getByRole('heading').click()
  await app.top.getByText('我已知晓').click()
  await app.allLoaded()
  await app.tap('业主变更')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await app.top.getByLabel('业主姓名', { exact: true }).fill('程远')
  await app.top.getByLabel('手机号码', { exact: true }).fill('0571-88000268')
  await app.top.locator('footer').getByText('返回').click()
  await page.getByRole('dialog').filter({ hasText: '您还未保存是否直接退出？' }).getByText('取消').click()
  await app.tap('提交')
  await expect(page.getByText('提交成功')).toBeVisible()
  await expect(app.title).toHaveText('投票人员详情')
  expect((await app.requests(change))[0].body).toMatchObject({
    subjectCode: 'VS1201',
    custCode: expect.stringMatching(/^C3031/),
    buildArea: expect.stringMatching(/^\d/),
  })
  // The form doesn't load the data again: the canvasser sends what the page has shown.
  expect(await app.requests(query)).toHaveLength(1)
})

test("a lost request doesn't skip the question for the owner's other houses", async ({ app, page }) => {
  await app.login()
  await search(app, '商铺')
  await houseCard(app, '商铺A&B').getByRole('heading').click()
  await app.top.getByText('我已知晓').click()
  await app.allLoaded()
  await app.next({ path: query, drop: true })
  await app.tap('业主变更')
  await app.saidUnanswered()
  await app.top.getByLabel('业主姓名', { exact: true }).fill('程远')
  await app.top.getByLabel('手机号码', { exact: true }).fill('13800007709')
  await app.tap('提交')
  await app.top.getByRole('button', { name: '1幢2单元302室' }).click()
  await app.top.locator('.sheet').getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('提交成功')).toBeVisible()
  expect(await app.requests(change)).toMatchObject([{ body: { totalName: ['程远'], totalPhone: ['13800007709'], custList: [{}] } }])
})

test('a missing name of an owner or a house shows as an empty text', async ({ app }) => {
  const houseName = '1幢1单元102室'
  await app.next({ path: '/poll/vote/elector/detail', code: '0000', body: { custCode: 'C1', houseName }, times: 9 })
  await app.next({ path: query, code: '0000', body: { custCode: 'C1', ownerHouse: [{ custCode: 'C2', buildArea: 89 }] } })
  await app.login()
  await app.open(houses)
  await houseCard(app, houseName).getByRole('button', { name: '拜访记录' }).click()
  await app.tap('更新拜访记录')
  await app.tap('去投票')
  await expect(app.top.locator('.app-page__person')).toHaveText(`| ${houseName}`)
  await app.pressBack()
  await app.tap('业主变更')
  await app.top.getByLabel('业主姓名', { exact: true }).fill('程远')
  await app.top.getByLabel('手机号码', { exact: true }).fill('13800007709')
  await app.tap('提交')
  await expect(app.top.locator('.sheet').getByRole('button', { name: '89m²' })).toHaveText('- 89m²')
})
