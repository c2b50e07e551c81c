import { type App, expect, test } from './support'

const records = '/#/pages/workspace/vote/result/index?code=VS1201&communityId=3031'
const houses = '/pages/workspace/vote/offline/index?code=VS1201'
const house = '1幢1单元102室'

const lastBody = async (app: App, path: string) => (await app.requests(path)).pop()!.body
const topic = (app: App, title: string) => app.top.locator('.topic-item').filter({ hasText: title })

async function openTickets(app: App, name: string) {
  const search = app.top.getByPlaceholder('请输入房号/姓名/手机号码')
  await search.fill(name)
  await search.press('Enter')
  await expect(app.top.getByText('共 1 条')).toBeVisible()
  await app.top.getByText('表决票录入/查看').click()
}

async function fillBallot(app: App) {
  await topic(app, '电梯').getByText('赞同', { exact: true }).click()
  await topic(app, '选聘').getByText('弃权', { exact: true }).first().click()
  await app.tap('下一页')
  await topic(app, '夜间关闭').getByText('不关闭').click()
  await topic(app, '委员会委员').getByText('从多', { exact: true }).click()
  await app.tap('下一页')
  await topic(app, '公共收益').getByText('更新门禁与监控').click()
  await topic(app, '授权').getByText('从多', { exact: true }).click()
  await app.tap('下一步')
}

test('a ticket joins, gets its ballot and is deleted, and both lists of the voters follow', async ({ app, page }) => {
  test.slow()
  await app.login(undefined, records)
  await openTickets(app, house)
  await expect(app.top.getByText('暂无表决票')).toBeVisible()

  await app.tap('新增表决票')
  await app.tap('下一步')
  await app.tap('电话')
  await app.tap('提交')
  await expect(page.getByText('请输入投票码')).toBeVisible()
  await app.top.getByPlaceholder('请输入投票码').fill('P20001')
  await app.tap('提交')
  await app.tap('确定')
  await expect(app.top.getByText('提交成功')).toBeVisible()
  await app.tap('回到投票列表')
  await expect(app.title).toHaveText('共1张表决票')
  expect(await lastBody(app, '/poll/elector/join/code/bind')).toMatchObject({ joinCode: 'P20001', status: 2, voteType: 3, basisFlag: false, visitRemark: '手工录入' })

  await app.tap('修改结果')
  // A ticket that came by phone has no ballot that waits in a box.
  await expect(app.top.getByText('已投待唱票')).toHaveCount(0)
  await app.tap('下一步')
  await expect(app.title).toHaveText('您正在修改表决票')
  await fillBallot(app)
  await expect(app.top.getByText('P20001')).toBeVisible()
  await app.tap('提交')
  await app.tap('确定')
  await expect(app.top.getByText('提交成功')).toBeVisible()
  // The ballot below has been handed in: the back key leads past it, too.
  await app.pressBack()
  await expect(app.title).toHaveText('共1张表决票')
  await app.tap('查看结果')
  await expect(app.top.locator('.filled-ballot li').filter({ hasText: '不关闭' })).toContainText('赞同')
  await app.pressBack()
  await app.pressBack()
  const elector = app.top.locator('.card').filter({ hasText: house })
  await expect(elector).toContainText('已投票')
  await expect(elector).toContainText('P20001')

  const openHouses = async () => {
    await app.open(houses)
    await app.top.getByPlaceholder('输入房号').fill(house)
    await app.top.getByPlaceholder('输入房号').press('Enter')
    await expect(app.top.locator('.card')).toHaveCount(1)
  }
  await openHouses()
  await expect(app.top.locator('.card')).toContainText('P20001')
  await app.pressBack()

  await app.top.getByText('表决票录入/查看').click()
  await app.tap('删除表决票')
  await app.tap('其他')
  await app.top.getByPlaceholder('请输入具体原因').fill('业主要求重投')
  await app.tap('表决票录入错误')
  await app.tap('确认')
  await expect(app.top.getByText('暂无表决票')).toBeVisible()
  expect(await lastBody(app, '/poll/vote/record/clear')).toMatchObject({ invalidType: 1, invalidReason: '业主要求重投', voucherImageUrlList: [] })
  await app.pressBack()
  await expect(elector).toContainText('未参会')
  await openHouses()
  await expect(app.top.locator('.card')).not.toContainText('P20001')
})
