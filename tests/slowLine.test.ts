import { type App, expect, test } from './support'

/** What says that something loads: on the page, or over it. */
const signs = (app: App) => app.top.locator('.loading-sign, .busy-layer__box')

test('pages that have closed leave the line to the next one', async ({ app }) => {
  await app.login()
  await app.allLoaded()
  // A browser has six lines for a server.
  const path = '/sms/sign/manage/list'
  await app.next({ path, times: 7, hold: true })
  for (let opened = 1; opened <= 7; opened++) {
    await app.open('/pages/workspace/sms/smsSignPage')
    await expect.poll(() => app.requests(path)).toHaveLength(opened)
    await app.pressBack()
  }
  await app.open('/pages/workspace/manage/community/index')
  await expect(app.card('运河上院')).toBeVisible()
})

test('a page waits for few files: what it shares with others came while the home tab was read', async ({ app, page }) => {
  await app.login()
  await app.allLoaded()
  const files = new Set<string>()
  page.on('request', (request) => /\.(js|css)$/.test(request.url()) && files.add(request.url()))
  for (const address of ['teamwork/index', 'vote/offline/index?code=VS1201', 'monitor/supervision/check-list/index?code=JH2001'] as const) {
    files.clear()
    await app.open(`/pages/workspace/${address}`)
    expect([...files].length, address).toBeLessThan(8)
  }
})

test('a page that waits says so once, and tells no total before it knows one', async ({ app }) => {
  await app.login()
  for (const [address, path, total] of [
    ['/pages/workspace/vote/offline/index?code=VS1201', '/poll/manage/subject/total/detail', /共 \d+ 条/],
    ['/pages/workspace/ywh/index', '/wj/app/candidate/project/page', /活动列表\(\d+\)/],
    ['/pages/workspace/vote/detail/index?code=VS1001', '/poll/manage/subject/total/detail', undefined],
  ] as const) {
    await app.next({ path, hold: true })
    await app.open(address)
    await expect(signs(app), address).toHaveCount(1)
    if (total) await expect(app.top.getByText(total)).toHaveCount(0)
    await app.release()
    await expect(signs(app)).toHaveCount(0)
    if (total) await expect(app.top.getByText(total)).toBeVisible()
  }
})

test('a tap that needs what is still to come waits for it', async ({ app, page }) => {
  await app.login()
  await app.allLoaded()
  await app.next({ path: '/ams/balance/user/all', hold: true })
  await page.getByText('我的', { exact: true }).click()
  await app.tap('立即兑换')
  await expect(signs(app)).toBeVisible()
  await app.release()
  await expect(app.top.getByText('12860')).toBeVisible()
  await expect(app.title).toHaveText('积分中心')

  await app.next({ path: '/wj/participant/house/info', hold: true })
  await app.open(
    '/pages/workspace/survey/server/offline/participant/detail?code=WJ2001&participantCode=WJ2001-C303100014&custCode=C303100014',
  )
  await app.tap('业主变更')
  await app.release()
  await expect(app.title).toHaveText('业主变更')
  await expect(app.top.getByText(/\d+幢\d+单元/)).toBeVisible()

  await app.next({ path: '/votes/party/checkVoteCodeAndGetSelf.do', times: 2, hold: true })
  await app.open('/pages/workspace/vote/result/voteCode/uncaging?id=1001&voteCode=A10086|B30522')
  await app.top.getByPlaceholder('请输入投票码').fill('B30')
  await app.page.keyboard.press('Enter')
  await app.release()
  await expect(app.top.locator('.card h2')).toHaveText(['B30522', 'A10086'])
})
