import { expect, test } from './support'

const result = '/pages/workspace/vote/result'

test('vote codes are released from their voters one by one; after the last code the page closes', async ({ app, page }) => {
  await app.login()
  await app.open(`${result}/voteCode/uncaging?id=1001&voteCode=A10086|B30522`)
  await expect(app.card('A10086')).toBeVisible()
  await app.top.getByRole('searchbox').fill('305')
  await app.top.getByRole('searchbox').press('Enter')
  await expect(app.top.getByRole('heading', { level: 2 })).toHaveText([/^当前活动/, 'B30522', 'A10086'])

  await app.card('B30522').getByText('选民状态', { exact: true }).click()
  await app.tap('[谨慎]仅清除码，状态不更改')
  await app.tap('确定')
  await app.card('B30522').getByText('确定解绑').click()
  await expect(app.top.getByText('请确认是否将投票码【B30522】')).toContainText('仅清除码')
  // After a refusal the question stays open.
  const release = '/votes/party/handleErrData.do'
  await app.next({ path: release, code: '9999', msg: '请稍后再试' })
  await app.tap('确认')
  await expect(page.getByText('请稍后再试')).toBeVisible()
  await app.tap('确认')
  await expect(app.card('B30522')).toHaveCount(0)
  expect((await app.requests(release))[1].body).toMatchObject({
    subjectInsId: '1001',
    voteCodeLst: '["B30522"]',
    voterStatus: '0',
    channel: 1,
  })

  await app.card('A10086').getByText('确定解绑').click()
  await app.tap('确认')
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/index')
})

test('one ballot of a voter is voided, then all ballots are cleared; without a ballot the page closes', async ({ app, page }) => {
  const ballots = `${result}/detail/detail?id=1001&voterId=8101&voterInfo=陈慕华`
  await app.login()
  await app.open(ballots)
  const counted = app.card('A10086(上门)')
  await expect(counted).toContainText('1、杭州和润物业服务有限公司赞同')
  await app.tap('废除A10086')
  await expect(app.top.getByText('是否确定废除当前[A10086]的投票记录？')).toBeVisible()
  await app.tap('确认')
  await expect(counted).toContainText('1、杭州和润物业服务有限公司废除')
  await expect(app.card('K20317(网络)')).toContainText('从多')

  await app.tap('清空所有投票')
  await app.tap('确认')
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/index')
  await app.open(ballots)
  await expect(page.getByText('陈慕华还未进行投票')).toBeVisible()
  await expect.poll(() => app.route()).toBe('pages/main/tabbar/index/index')
})
