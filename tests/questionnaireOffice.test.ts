/*
 * Drives the questionnaire pages in a browser and compares what they show with the requests that
 * the server received. Each test logs in, opens a page and acts through its visible texts. A reply
 * queued with `app.next` changes how the server answers a coming request to one path, so it is
 * queued before the tap or page load that should meet it. Once it is used up, the same action gets
 * the normal answer, which is how retries are tested.
 */
import { expect, test } from './support'

const folder = 'pages/workspace/wj'
const status = '/wj/project/status/modify'
const link = '/material/short/url/create'

test('a questionnaire is published after its cost has shown, shared and paused, and its settings are changed', async ({ app, page }) => {
  await app.login(undefined, `/#/${folder}/index/index`)
  const name = '老年助餐点需求摸底（60 岁以上业主及其家属填写，每户一份）'
  const card = app.card(name)
  await card.getByText('发布', { exact: true }).click()
  await expect(app.top.getByText('本次发布需要消耗8户数资源')).toBeVisible()
  // The first 确认 meets the queued error and the second gets the normal answer, so the dialog must
  // still offer 确认 after a failure.
  await app.next({ path: status, code: '9999', msg: '服务繁忙' })
  await app.tap('确认')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await app.tap('确认')
  await expect(page.getByText('操作成功')).toBeVisible()
  await expect(card).toContainText('进行中')

  const address = `${app.server}/question?key=WQ2004&type=publish&channel=1`
  await card.getByText('邀请填写').click()
  await app.next({ path: link, code: '9999', msg: '服务繁忙' })
  await app.tap('复制链接')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  expect(await page.evaluate(() => window.phone.clipboard)).toBe('')
  await app.tap('复制链接')
  await expect(page.getByText('复制成功')).toBeVisible()
  const text = await page.evaluate(() => window.phone.clipboard)
  expect(text).toContain(`您好，邀请您填写【${name}】，点击链接马上参与：http`)
  // The link follows the last full-width colon; the colon in its own scheme is an ASCII one and
  // doesn't split it. `fetch` follows redirects, so `.url` is where the short link ends, and that
  // is compared instead of the short link itself.
  expect(
    (
      await fetch(
        text
          .split('：')
          .pop()!
          .replace(/^.*(?=http)/, ''),
      )
    ).url,
  ).toBe(address)
  await app.tap('分享至微信')
  await expect.poll(() => app.asked('share')).toMatchObject([{ operation: 'text', data: { text } }])
  await app.tap('生成海报')
  // The listener has to exist before the tap, or a quick download would pass unnoticed. Awaiting
  // it here would block, since the tap comes afterwards.
  const download = page.waitForEvent('download')
  await app.tap('保存到本地')
  expect((await download).suggestedFilename()).toMatch(/^IMG_\d+\.jpg$/)
  await expect(page.getByText('保存成功')).toBeVisible()
  await expect(app.top.getByText('邀请二维码')).toHaveCount(0)

  await card.getByText('暂停', { exact: true }).click()
  await expect(card).toContainText('已暂停')
  // Two requests with status 2 come from the failed and the repeated publishing, the 3 from 暂停.
  expect((await app.requests(status)).map(({ body }) => body)).toEqual([2, 2, 3].map((to) => ({ projectKey: 'WQ2004', status: to })))

  const stored = { name, desc: '<p>旧说明</p>', effDate: '', expDate: '', status: 3, themeCode: 'T1' }
  await app.next({ path: '/wj/project/setting/get', body: { code: '0000', data: stored } })
  await card.getByRole('heading').click()
  const title = app.top.getByLabel('标题')
  await title.fill('')
  await app.tap('确定修改')
  await expect(page.getByText('项目标题不能为空')).toBeVisible()
  await title.fill('老年助餐点需求摸底')
  await app.tap('确定修改')
  await expect(page.getByText('开始时间不能为空')).toBeVisible()
  // 确认 accepts the time that the picker opens with. The test doesn't know it, so the sent body is
  // checked just for an ending like ` 08:00:00`.
  for (const end of ['开始时间', '结束时间']) {
    await app.top.getByRole('button', { name: end }).click()
    await app.tap('确认')
  }
  await app.top.getByRole('textbox', { name: '描述' }).fill('')
  await app.tap('确定修改')
  await expect(page.getByText('修改成功')).toBeVisible()
  // Three taps on 确定修改 lead to one request: the empty title and the missing start time are refused
  // before anything is sent.
  const [sent, ...more] = await app.requests('/wj/project/setting/update')
  expect(more).toEqual([])
  expect(sent!.body).toEqual({
    projectKey: 'WQ2004',
    name: '老年助餐点需求摸底',
    desc: '',
    effDate: expect.stringMatching(/ \d\d:\d\d:\d\d$/),
    expDate: expect.stringMatching(/ \d\d:\d\d:\d\d$/),
  })
})

test('a video in a description stays when text above it changes, and moves no text when it loads', async ({ app }) => {
  const video = `<p><video src="${app.server}/oss/group1/demo/demo-door.mp4" controls=""></video></p>`
  const stored = { name: '助餐点', desc: `<p>说明</p>${video}<p>地址</p>`, effDate: '2027-06-01 08:00:00', expDate: '2027-06-30 08:00:00' }
  await app.login()
  await app.next({ path: '/wj/project/setting/get', body: { code: '0000', data: stored }, times: 2 })
  await app.next({ path: '/oss/group1/demo/demo-door.mp4', hold: true })
  await app.open(`/${folder}/detail/index?key=WQ2001`)
  const player = app.top.locator('video')
  const below = async () => (await app.top.getByText('地址', { exact: true }).boundingBox())!.y
  // Measured while the video is held back. A `videoHeight` above 0 then proves that its dimensions
  // have arrived, so the second measurement sees the loaded state and not the waiting one.
  const before = await below()
  await app.release()
  await expect.poll(() => player.evaluate((element: HTMLVideoElement) => element.videoHeight)).toBeGreaterThan(0)
  expect(await below()).toBe(before)
  // The click puts the caret into the paragraph and End moves it behind the last character, so 说明
  // becomes 说明二, while the video's markup has to come back unchanged.
  await app.top.getByText('说明', { exact: true }).click()
  await app.page.keyboard.press('End')
  await app.page.keyboard.type('二')
  await app.tap('确定修改')
  await expect
    .poll(async () => (await app.requests('/wj/project/setting/update')).map(({ body }) => body.desc))
    .toEqual([`<p>说明二</p>${video}<p>地址</p>`])
})

test("settings that failed to load can't be saved", async ({ app }) => {
  await app.login()
  await app.next({ path: '/wj/project/setting/get', status: 500 })
  await app.open(`/${folder}/detail/index?key=WQ2001`)
  await expect(app.top.getByText('重新加载')).toBeVisible()
  // 重新加载 has appeared by now, so the count of 0 describes the failed page and not one that is
  // still loading.
  await expect(app.top.getByRole('button', { name: '确定修改' })).toHaveCount(0)
  await app.tap('重新加载')
  await expect(app.top.getByLabel('标题')).toHaveValue('物业服务满意度调查')
})

test('results show their pictures and documents, and one result is deleted', async ({ app, page }) => {
  await app.login(undefined, `/#/${folder}/index/index`)
  await app.card('小区停车需求调查').getByText('填写情况').click()
  await app.top.getByPlaceholder('请输入参与码').fill('wa200202')
  await page.keyboard.press('Enter')
  await expect(app.top.locator('.card')).toHaveCount(1)
  await app.tap('详情')
  await expect(app.top.getByAltText('签名')).toBeVisible()
  await expect(app.top.getByAltText('照片').first()).toBeVisible()
  await app.tap('删除WA200202')
  await expect(app.top.getByRole('dialog')).toContainText('WA200202')
  await app.tap('确定')
  await expect(page.getByText('删除成功')).toBeVisible()
  // The search left one card and that one is deleted, so the list shows its message for no
  // entries.
  await expect(app.top.getByText('项目列表为空')).toBeVisible()
  expect(await app.route()).toBe(`${folder}/result/index`)
})

test('without the rights nothing is changed, and each button shows a message', async ({ app, page }) => {
  await app.login('13800000006', `/#/${folder}/index/index`)
  const card = app.card('物业服务满意度调查')
  // Takes a click that is already under way. Waiting until the message is gone matters: otherwise
  // the message of one button could satisfy the check for the next.
  const refused = async (tap: Promise<unknown>) => {
    await tap
    await expect(page.getByText('无权限', { exact: true })).toBeVisible()
    await expect(page.getByText('无权限', { exact: true })).toHaveCount(0)
  }
  for (const button of ['项目服务', '填写情况', '暂停']) await refused(card.getByText(button, { exact: true }).click())
  await refused(card.getByRole('heading').click())
  expect(await app.route()).toBe(`${folder}/index/index`)
  expect(await app.requests(status)).toEqual([])
})
