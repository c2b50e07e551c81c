/*
 * Drives the inspection of houses: results with a text, photos and a verdict or score are recorded
 * online or offline, corrected, deleted and uploaded. Most tests start with `openUnit`, go down
 * with `walk`, save with `record` and return with `back`, while `stored` asks the server directly
 * what has arrived. Offline work needs the houses and check items on the phone, so they have to be
 * loaded before the network goes. Further tests cut the network, refuse or hold back responses,
 * let a colleague change the same result, or kill the app in the middle of a save.
 */
import { addPhotos, choosePhotos, photos } from './choosePhotos'
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { type App, expect, test } from './support'

const enter = '/eval/app/assign/layer/enter'
const houseList = '/eval/app/unit/house/list'
const folder = '/pages/workspace/eval/pat/house'
const units = `${folder}/addrBasicPage?code=XC3001&id=3001&name=锦绣江南花园三期`
const hub = `${folder}/preIndex?code=XC3001&id=3001&pointCode=DY0302&title=3幢/2单元`

habits('houses', {
  pages: [
    units,
    hub,
    `${folder}/preIndex?code=XC3001&id=3001&pointCode=DY0301&title=3幢/1单元`,
    `${folder}/default/checkHouseDetail?code=XC3001&id=3001&assignDataCode=FW0102&title=地面空鼓`,
  ],
  loads: [
    [units, '/eval/app/house/unit/tree', '1单元'],
    [hub, houseList, '101室'],
  ],
})

/**
 * Matches part of the text: "门框变形" also finds "门框变形，关不严". A test that tells an old text from its
 * correction has to look for the part that differs.
 */
const result = (app: App, text: string) => app.top.locator('.result-card').filter({ hasText: text })
/**
 * The name has to match exactly, so that no row with a longer name is found. The inner locator
 * starts at the page because `has` looks it up inside each row.
 */
const row = (app: App, name: string) =>
  app.top.locator('.item-rows__row').filter({ has: app.page.getByRole('heading', { name, exact: true }) })
const network = (app: App, type: string) => app.page.evaluate((state) => void (window.phone.network = state), type)

/** Opens the houses of 3幢 2单元 from the tiles of a project, and waits until the phone has stored them. */
async function openUnit(app: App) {
  await app.login()
  await app.open('/pages/workspace/eval/pat/modules/evalPreInit?code=XC3001&id=3001&title=承接查验&name=锦绣江南花园三期')
  await app.top.getByText('房屋', { exact: true }).click()
  await app.top.getByRole('button', { name: '2单元' }).click()
  await expect(row(app, '302室')).toBeVisible()
  // The visible house proves only that the list has arrived. The check items load separately, and
  // without them no house could be opened offline.
  await app.allLoaded()
}

async function walk(app: App, ...names: string[]) {
  // Each click waits for its row to appear, so the pages in between need no check; just the title
  // of the last one is compared. A part of it is enough, because titles can have a prefix such as
  // "[离线]".
  for (const name of names) await row(app, name).click()
  await expect(app.title).toContainText(names[names.length - 1])
}

async function back(app: App, title: string) {
  // The title has to match completely, including a prefix such as "[离线]" or "[上传]". The loop stops
  // at the first page with this title, and several levels of a house can share one.
  while ((await app.title.textContent()) !== title) await app.pressBack()
}

async function record(app: App, text: string, ...names: string[]) {
  await app.tap('新增查验结果')
  // Without names the result is saved without a photo.
  if (names.length) await addPhotos(app, ...names)
  await app.top.getByLabel('问题描述').fill(text)
  // The verdict is also the button that saves, so nothing else has to be tapped.
  await app.tap('不合格')
  await expect(result(app, text)).toBeVisible()
}

async function records(app: App, item: string): Promise<{ code: string; content: string; imageLst: { url: string }[] | null }[]> {
  // The fixed `pointCode` stands for 302室, and only the first 20 results are read.
  const address = `/eval/assign/data/point/result/list?assignCode=XC3001&communityId=3001&assignDataCode=${item}&pointCode=FW030206&pageNo=1&pageSize=20`
  // The request comes from the test process, not from the page, so a network that the test has cut
  // for the app doesn't affect it.
  const { data } = await (await fetch(app.server + address, { headers: { 'X-Token': await app.stored('token') } })).json()
  return data.data
}

/** Returns the results of some items at 302室 on the server: text and number of photos that can be opened. */
async function stored(app: App, ...items: string[]) {
  // The lists keep the order of the items passed in; within one item the order is that of the
  // server.
  const lists = await Promise.all(items.map((item) => records(app, item)))
  // A result with two photos that can be opened reads "地漏旁渗水 2". Photos whose address fails aren't
  // counted, and a result without a list of photos gets 0.
  return Promise.all(
    lists
      .flat()
      .map(
        async ({ content, imageLst }) =>
          `${content} ${(await Promise.all((imageLst ?? []).map(({ url }) => fetch(url)))).filter(({ ok }) => ok).length}`,
      ),
  )
}

test('results recorded without a network are counted, and can be uploaded from each of the three levels', async ({ app, page }) => {
  test.slow()
  await openUnit(app)
  await network(app, 'none')
  const advice = page.getByText('当前网络不佳，建议切换离线模式')
  await expect(advice).toBeVisible()
  await app.tap('切换离线')
  await walk(app, '302室', '墙地面', '地面空鼓')
  // The advice also shows on the pages opened from the list of houses.
  await expect(advice).toBeHidden()
  // A slow network counts as a poor one, too, so the advice returns before the connection is gone
  // completely.
  await network(app, '2g')
  await expect(advice).toBeVisible()
  await network(app, 'none')
  await record(app, '客厅两块空鼓')
  await back(app, '[离线]2单元/302室')
  // The number behind the name counts the results that wait on the phone; the pattern ties it
  // directly to the end of the name.
  await expect(row(app, '地面空鼓')).toContainText(/空鼓1$/)
  await app.pressBack()
  await walk(app, '厨卫', '卫生间', '闭水试验')
  await record(app, '地漏旁渗水', '一.svg', '二.svg')
  await record(app, '门槛石渗水')
  await record(app, '记错了')
  await app.pressBack()
  await expect(row(app, '闭水试验')).toContainText(/试验3$/)
  await back(app, '[离线]3幢/2单元')
  await walk(app, '301室', '门窗', '入户门')
  await record(app, '锁舌错位')
  await back(app, '[离线]3幢/2单元')
  // One result at 地面空鼓 and three at 闭水试验 make 4 for this house. Together with the one at 301室 the
  // notice below counts 5.
  await expect(row(app, '302室')).toContainText('4')

  await network(app, 'wifi')
  await app.tap('切换在线')
  await expect(app.top.getByText('条离线数据待上传')).toContainText('5')
  await app.tap('立即上传')
  await app.tap('上传')
  // Nothing has been ticked yet, so the first tap on "上传" must only show this message.
  await expect(page.getByText('请选中需上传内容')).toBeVisible()
  await app.top.getByLabel('选择301室').click()
  await app.tap('上传')
  await expect(page.getByText('上传结束，成功1条，失败0条')).toBeVisible()
  await expect(row(app, '301室')).toContainText('待上传：0')

  await row(app, '302室').click()
  // The second level: a tick at a group uploads the results below it, here the single one at 地面空鼓.
  const floors = app.top.getByLabel('选择墙地面')
  await floors.click()
  await expect(floors).toBeChecked()
  await app.tap('上传')
  // Uploaded results are no longer ticked.
  await expect(floors).not.toBeChecked()
  await walk(app, '厨卫', '卫生间', '闭水试验')
  await result(app, '记错了').getByRole('checkbox').click()
  await app.tap('删除')
  await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  await expect(result(app, '记错了')).toHaveCount(0)
  await result(app, '地漏旁渗水').getByRole('checkbox').click()
  await app.tap('上传')
  await expect(page.getByText('上传结束，成功1条，失败0条')).toBeVisible()
  // Of the three results at 闭水试验 one was deleted and one uploaded, which leaves 门槛石渗水.
  await expect(app.top.locator('.result-card')).toHaveCount(1)
  expect(await stored(app, 'FW0102', 'FW030201')).toEqual(['客厅两块空鼓 0', '地漏旁渗水 2'])

  // A tick at the top includes the results of all levels below.
  await back(app, '[上传]2单元/302室')
  await app.top.getByText('全选').click()
  await app.tap('删除')
  await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await back(app, '3幢/2单元')
  await expect(row(app, '302室')).toBeVisible()
  // With the last pending result gone, the notice disappears instead of showing a zero.
  await expect(app.top.getByText('条离线数据待上传')).toHaveCount(0)
})

test('in a group of check items only the results of this group are ticked and deleted', async ({ app, page }) => {
  await openUnit(app)
  await app.tap('切换离线')
  await walk(app, '302室', '墙地面', '地面空鼓')
  await record(app, '客厅两块空鼓')
  await back(app, '[离线]2单元/302室')
  // The group and the list of groups above it share the title that `back` looks for. It has
  // stopped at the group, so one more step is needed to choose another one.
  await app.pressBack()
  await walk(app, '门窗', '入户门')
  await record(app, '锁舌错位')
  await back(app, '[离线]3幢/2单元')
  await app.tap('切换在线')
  await app.tap('立即上传')
  await walk(app, '302室')
  // This tick belongs to a different group than the one entered next. Its result isn't visible
  // there, so "删除" must not count it as selected.
  await app.top.getByLabel('选择门窗').click()
  await row(app, '墙地面').click()
  await app.tap('删除')
  await expect(page.getByText('请选中需删除内容')).toBeVisible()
  await app.top.getByText('全选').click()
  await app.tap('删除')
  await page.getByRole('dialog').getByText('删除', { exact: true }).click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await back(app, '[上传]3幢/2单元')
  // Two results were recorded and the one of 墙地面 was deleted, so the one of 门窗 is still pending.
  await expect(row(app, '302室')).toContainText('待上传：1')
})

test('check items are stored on the phone even if the user leaves the page at once', async ({ app }) => {
  await app.login()
  await app.open('/pages/workspace/eval/pat/modules/evalPreInit?code=XC3001&id=3001&title=承接查验&name=锦绣江南花园三期')
  await app.top.getByText('房屋', { exact: true }).click()
  // Held back before the unit is opened, so the check items are still on their way when the user
  // leaves the page.
  await app.next({ path: '/eval/app/point/assigndata/simple/tree', hold: true })
  await app.top.getByRole('button', { name: '2单元' }).click()
  await expect(row(app, '302室')).toBeVisible()
  await app.pressBack()
  await app.release()
  await app.allLoaded()
  await network(app, 'none')
  await app.top.getByRole('button', { name: '2单元' }).click()
  await app.tap('切换离线')
  // Without a network this way down works only if the late check items were stored although their
  // page was already closed.
  await walk(app, '302室', '墙地面', '地面空鼓')
})

test('a result without a verdict shows none', async ({ app }) => {
  await app.login()
  await app.open(`${folder}/default/checkHouseDetail?code=XC3001&id=3001&assignDataCode=FW0201&title=入户门&pointCode=FW030204`)
  await expect(result(app, '入户门符合要求').locator('.state-tag')).toHaveText('合格')
  await expect(result(app, '猫眼松动').locator('.state-tag')).toHaveCount(0)
})

test('a corrected verdict keeps the text that a colleague has changed meanwhile', async ({ app, page }) => {
  await openUnit(app)
  await walk(app, '302室', '墙地面', '地面空鼓')
  await record(app, '客厅两块空鼓', '一.svg')
  // The body of the first save serves as the template for the colleague's change.
  const [{ body }] = await app.requests(enter)
  await result(app, '客厅两块空鼓').getByLabel('编辑').click()
  await choosePhotos(app, '二.svg')
  await expect(photos(app)).toHaveCount(2)
  await expect(app.top.getByText('上传中')).toHaveCount(0)

  // The code of the stored result makes the colleague's request a correction instead of a second
  // result.
  const [{ code: handleCode }] = await records(app, 'FW0102')
  const { post: change } = await colleagueOf(app)
  // The colleague changes the text and removes the only photo, while the user has just added
  // another one in the open form.
  await change(enter, { ...body, handleCode, content: '客厅三块空鼓', images: [] })
  await app.tap('合格')
  await expect(page.getByText('修改成功')).toBeVisible()
  await expect(result(app, '客厅三块空鼓')).toContainText('合格')
  // The text comes from the colleague, because the user didn't touch it. The first photo stays
  // removed and the added one is kept, which makes 1.
  expect(await stored(app, 'FW0102')).toEqual(['客厅三块空鼓 1'])
})

test('a description that two colleagues edit keeps the lines of both', async ({ app, page }) => {
  await openUnit(app)
  await walk(app, '302室', '墙地面', '地面空鼓')
  await record(app, '客厅两块空鼓', '一.svg')
  const [{ body }] = await app.requests(enter)
  await result(app, '客厅两块空鼓').getByLabel('编辑').click()
  await app.top.getByLabel('问题描述').fill('客厅两块空鼓\n卧室一块空鼓')

  const [{ code: handleCode }] = await records(app, 'FW0102')
  const { post: change } = await colleagueOf(app)
  await change(enter, { ...body, handleCode, content: '客厅两块空鼓\n厨房一块空鼓' })
  await app.tap('不合格')
  await expect(page.getByText('修改成功')).toBeVisible()
  // The common line stays once, followed by the colleague's line and then the user's. The photo,
  // which neither of them touched, is still there.
  expect(await stored(app, 'FW0102')).toEqual(['客厅两块空鼓\n厨房一块空鼓\n卧室一块空鼓 1'])
})

test('after a restart without a network a house can be inspected; its results stay reachable when the server no longer lists the house', async ({
  app,
  page,
}) => {
  // Only the check items fail; the houses still load, so `openUnit` succeeds.
  await app.next({ path: '/eval/app/point/assigndata/simple/tree', status: 503 })
  await openUnit(app)
  // The check items failed to load: the list of houses requests them again when the user returns.
  await walk(app, '301室')
  await app.pressBack()
  await expect.poll(async () => (await app.requests('/eval/app/point/assigndata/simple/tree')).length).toBe(3)
  await app.allLoaded()

  await page.goto('about:blank')
  await page.addInitScript(() => Object.assign(window, { phone: { network: 'none' } }))
  // Starts directly on the page of the unit, without a network. The list can't be loaded, but the
  // houses and check items stored before the restart are available after the switch to offline.
  await app.start(`/#${hub}`)
  await expect(app.top.getByText('重新加载')).toBeVisible()
  await app.tap('切换离线')
  await walk(app, '302室', '门窗', '入户门')
  await record(app, '门框变形', '一.svg')
  await result(app, '门框变形').getByLabel('编辑').click()
  await app.top.getByLabel('问题描述').fill('门框变形，关不严')
  await app.tap('不合格')
  await expect(result(app, '关不严')).toBeVisible()
  // Correcting a result on the phone replaces it and doesn't add a second one.
  await expect(app.top.locator('.result-card')).toHaveCount(1)
  await back(app, '[离线]3幢/2单元')

  await network(app, 'wifi')
  // The server lists no houses for the next two requests, the switch to online and the opening of
  // the upload. The house with a pending result has to appear all the same, or its result could no
  // longer be uploaded.
  await app.next({ path: houseList, times: 2, body: { code: '0000', data: [] } })
  await app.tap('切换在线')
  await app.tap('立即上传')
  await expect(row(app, '302室')).toContainText('待上传：1')
  await app.top.getByText('全选').click()
  await app.tap('上传')
  await expect(page.getByText('上传结束，成功1条，失败0条')).toBeVisible()
  expect(await stored(app, 'FW0201')).toEqual(['门框变形，关不严 1'])
})

/** Taps the button until it has gone: the app ignores a second tap that comes too soon. */
const turn = (app: App, name: string) =>
  expect(async () => {
    await app.tap(name)
    // The short limit lets `toPass` repeat a swallowed tap soon, instead of waiting for the full
    // default time.
    await expect(app.top.getByRole('button', { name })).toHaveCount(0, { timeout: 1000 })
  }).toPass()

test('while the server is slow with the houses, or fails, they load from the phone; hidden houses are never ticked', async ({ app }) => {
  await openUnit(app)
  // The second tap of the double tap must not switch back to online at once.
  await app.top.getByRole('button', { name: '切换离线' }).dblclick()
  await walk(app, '302室', '门窗', '入户门')
  await record(app, '门框变形')
  await back(app, '[离线]3幢/2单元')
  await app.next({ path: houseList, hold: true })
  await app.tap('切换在线')
  await expect(app.top.getByText('加载中')).toBeVisible()
  await turn(app, '切换离线')
  await expect(row(app, '302室')).toContainText('1')
  // The late response from the server arrives when the houses from the phone are already shown,
  // and must not disturb the walk that follows.
  await app.release()
  await walk(app, '302室')
  await back(app, '[离线]3幢/2单元')

  await turn(app, '切换在线')
  await expect(row(app, '302室')).toBeVisible()
  await app.next({ path: houseList, status: 503 })
  await app.tap('立即上传')
  await expect(app.top.getByText('重新加载')).toBeVisible()
  // Without a visible list there is nothing to select, so "全选" has to be gone as well. Otherwise
  // it could tick houses that the user doesn't see.
  await expect(app.top.getByText('全选')).toHaveCount(0)
})

test('houses that load late also show offline; a tick set while the list loads again stays', async ({ app }) => {
  await app.login()
  await app.open('/pages/workspace/eval/pat/modules/evalPreInit?code=XC3001&id=3001&title=承接查验&name=锦绣江南花园三期')
  await app.top.getByText('房屋', { exact: true }).click()
  await app.next({ path: houseList, hold: true })
  await app.top.getByRole('button', { name: '2单元' }).click()
  await app.tap('切换离线')
  // The houses were never stored on this phone before, so the offline list starts empty. It has to
  // fill by itself once the held response arrives.
  await expect(app.top.getByText('暂无数据')).toBeVisible()
  await app.release()
  await walk(app, '302室', '门窗', '入户门')
  await record(app, '门框变形')
  await back(app, '[离线]3幢/2单元')

  await turn(app, '切换在线')
  await app.tap('立即上传')
  await walk(app, '302室')
  // The return to the houses loads the list again, and the response stays back until everything is
  // ticked. Replacing the list must not clear the ticks.
  await app.next({ path: houseList, hold: true })
  await app.pressBack()
  await app.top.getByText('全选').click()
  await app.release()
  await app.allLoaded()
  await expect(app.top.getByLabel('选择302室')).toBeChecked()
})

for (const [where, way, title] of [
  ['the check items', [], '2单元/302室'],
  ['the results', ['门窗', '入户门'], '入户门'],
  ['the form', ['门窗', '入户门', '新增查验结果'], '项目查验'],
] as const) {
  test(`when the network goes on the page with ${where}, the user can return to the houses`, async ({ app, page }) => {
    await openUnit(app)
    await row(app, '302室').click()
    // "新增查验结果" is a button and not a row, so it needs a different tap.
    for (const name of way) await (name === '新增查验结果' ? app.tap(name) : row(app, name).click())
    await expect(app.title).toHaveText(title)
    const question = page.getByText('当前网络不佳，是否返回切换离线模式')
    await network(app, '3g')
    await page.getByRole('dialog').getByText('取消').click()
    await expect(question).toHaveCount(0)
    await network(app, 'wifi')
    await expect(app.title).toHaveText(title)
    // The refusal above holds for that loss only: after the network has returned, the next loss
    // asks again.
    await network(app, 'none')
    await expect(question).toBeVisible()
    // Read once, as soon as the question is visible. The second argument is the message shown if
    // this check fails.
    expect(await page.locator('.toast-layer').allTextContents(), 'nothing covers the question').toEqual([])
    await page.getByRole('dialog').getByRole('button').last().click()
    // The answer leads back to the houses but doesn't switch the mode; the user does that with the
    // next tap.
    await expect(app.title).toHaveText('3幢/2单元')
    await app.tap('切换离线')
    await expect(row(app, '302室')).toBeVisible()
  })
}

for (const [what, typed] of [
  ['a new result', '锁舌错位'],
  ['the correction of a stored result', '门框变形，关不严'],
  ['a new result whose save fails', '锁舌错位'],
] as const) {
  test(`${what} stays open when the network goes, is saved on the phone and uploaded from there`, async ({ app, page }) => {
    await openUnit(app)
    await walk(app, '302室', '门窗', '入户门')
    await record(app, '门框变形')
    // Two of the three cases record a new result next to 门框变形; the remaining one corrects it.
    if (what.startsWith('a new result')) await app.tap('新增查验结果')
    else await result(app, '门框变形').getByLabel('编辑').click()
    await addPhotos(app, '一.svg')
    await app.top.getByLabel('问题描述').fill(typed)

    // A photo that is being uploaded at this moment stays, too.
    await app.next({ path: '/oss/upload', hold: true, status: 503 })
    await choosePhotos(app, '二.svg')
    // The first photo made one upload and the second makes another. Waiting for it ensures that
    // the network goes while this upload is still open.
    await expect.poll(async () => (await app.requests('/oss/upload')).length).toBe(2)
    await network(app, 'none')
    await app.release()
    if (what.endsWith('fails')) {
      const question = page.getByRole('dialog')
      await expect(app.top.getByText('上传中')).toHaveCount(0)
      await question.getByText('取消').click()
      await app.tap('不合格')
      // A save without a network ends in this question. The change to 3g must not put the question
      // about the network on top of it.
      await expect(question).toContainText('保存出错啦，是否切换至离线模式进行存储？')
      await network(app, '3g')
      await question.getByText('取消').click()
      await expect(question, 'the network opens no second question').toHaveCount(0)

      await app.next({ path: '/oss/upload', hold: true, status: 503 })
      await app.tap('不合格')
      // The network has to go in the middle of the save, so the test waits until the upload of the
      // photo is on its way.
      await expect.poll(async () => (await app.requests('/oss/upload')).length).toBe(3)
      await network(app, 'none')
      await expect(question).toContainText('当前网络不佳')
      await app.release()
      await expect(page.getByText('上传失败，请重试')).toBeVisible()
    }
    await page.getByRole('dialog').getByRole('button').last().click()
    // The form itself has switched to offline and keeps the typed text, so the user doesn't start
    // again.
    await expect(app.title).toHaveText('[离线]项目查验')
    await expect(app.top.getByLabel('问题描述')).toHaveValue(typed)
    await network(app, '3g')
    // In offline mode a poor network is no reason to ask any more.
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await expect(app.top.getByText('上传中')).toHaveCount(0)
    await app.tap('不合格')
    await expect(page.getByText(/成功,数据已存至本地/)).toBeVisible()
    await expect(app.title).toHaveText('3幢/2单元')
    await expect(app.top.getByText('条离线数据待上传')).toContainText('1')

    await network(app, 'wifi')
    await app.tap('立即上传')
    await app.top.getByText('全选').click()
    await app.tap('上传')
    await expect(page.getByText('上传结束，成功1条，失败0条')).toBeVisible()
    // A new result stands beside the old one, which has no photo; a correction replaces it. Both
    // photos arrive, although the upload of the second had failed. Sorting makes the comparison
    // independent of the order on the server.
    expect((await stored(app, 'FW0201')).sort()).toEqual(what.startsWith('a new') ? [`${typed} 2`, '门框变形 0'] : [`${typed} 2`])
  })
}

test('a photo taken at the moment when the network goes is saved on the phone with its result', async ({ app, page, context }) => {
  // Granted in advance, so that no permission prompt of the browser interrupts the camera.
  await context.grantPermissions(['camera', 'geolocation'])
  await openUnit(app)
  await walk(app, '302室', '门窗', '入户门')
  await app.tap('新增查验结果')
  await app.top.getByLabel('添加照片').click()
  await page.getByText('拍摄').click()
  // The width is 0 until the camera delivers its first frame. A photo taken earlier would have no
  // content.
  await expect.poll(() => app.top.locator('video').evaluate((video: HTMLVideoElement) => video.videoWidth)).toBeGreaterThan(0)
  await network(app, 'none')
  await app.tap('拍照')
  await app.top.getByRole('button', { name: '✓' }).click()
  await expect(page.getByText('当前网络不佳，是否返回切换离线模式')).toBeVisible()
  await page.getByRole('dialog').getByRole('button').last().click()
  await expect(photos(app)).toHaveCount(1)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await app.tap('不合格')
  await expect(app.title).toHaveText('3幢/2单元')
  await expect(app.top.getByText('条离线数据待上传')).toContainText('1')
})

test('a photo that finds a busy server first and is too large at the save is removed, and the next save succeeds', async ({
  app,
  page,
}) => {
  await openUnit(app)
  await walk(app, '302室', '门窗', '入户门')
  await app.tap('新增查验结果')
  // The server is busy twice in a row. The photo must stay in the form although it isn't uploaded
  // yet.
  await app.next({ path: '/oss/upload', status: 429, times: 2 })
  await addPhotos(app, '一.svg')
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await app.top.getByLabel('问题描述').fill('锁舌错位')
  // The refusals are handled differently: after 403 the photo stays and the user can try again,
  // while 413 means that it can't succeed, so the photo is removed.
  await app.next({ path: '/oss/upload', status: 403 })
  await app.tap('不合格')
  await expect(page.getByText('上传失败，请重试')).toBeVisible()
  await app.next({ path: '/oss/upload', status: 413 })
  await app.tap('不合格')
  await expect(page.getByText('图片上传错误，请重新上传')).toBeVisible()
  await app.tap('不合格')
  await expect(page.getByText('提交成功')).toBeVisible()
  // The 0 shows that the result was saved without the removed photo.
  expect(await stored(app, 'FW0201')).toEqual(['锁舌错位 0'])
})

test('without a network a browser, too, offers to keep a result on the phone, also while the way back asks', async ({ app, page }) => {
  await openUnit(app)
  await walk(app, '302室', '门窗', '入户门')
  await app.tap('新增查验结果')
  await app.top.getByLabel('问题描述').fill('锁舌错位')
  await app.allLoaded()
  await app.pressBack()
  // Cuts the network of the browser itself instead of setting `window.phone`, while the question
  // about the unsaved form is already open.
  await page.context().setOffline(true)
  const question = page.getByRole('dialog')
  // The question about the network lies on top and has to be answered first; the one from the way
  // back follows.
  for (const text of ['当前网络不佳', '您还未保存']) await question.filter({ hasText: text }).getByText('取消').click()
  await app.tap('不合格')
  await expect(question).toContainText('保存出错啦')
})

test("a result without a photo isn't uploaded without a question if the form's own save has an unknown outcome", async ({ app, page }) => {
  await openUnit(app)
  await walk(app, '302室', '门窗', '入户门')
  await app.tap('新增查验结果')
  await app.top.getByLabel('问题描述').fill('锁舌错位')
  await app.next({ path: enter, code: '9999', msg: '服务繁忙' })
  await app.tap('不合格')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await expect(page.getByText('服务繁忙')).toBeHidden()
  // The server has clearly refused this save, so storing the result on the phone would only repeat
  // the refusal later.
  await expect(page.getByRole('dialog'), 'a refused result would be refused again').toHaveCount(0)
  // With this list blocked, the app can't look up whether the following save has reached the
  // server.
  await page.route(/result\/list/, (look) => look.abort())
  // The server stores the result, but its answer is lost, so the app can't know the outcome.
  await app.next({ path: enter, drop: true })
  await app.tap('不合格')
  await app.saidUnanswered()
  await page.unroute(/result\/list/)
  await network(app, 'none')
  await expect(page.getByRole('dialog')).toHaveCount(1)
  await page.getByRole('dialog').getByRole('button').last().click()
  await app.tap('不合格')
  await network(app, 'wifi')
  await app.tap('立即上传')
  await app.top.getByText('全选').click()
  // The double tap must neither open the question twice nor start the upload past it.
  await app.top.getByRole('button', { name: '上传', exact: true }).dblclick()
  await expect(page.getByText('“锁舌错位”上次提交可能已成功，确定再次提交吗？')).toBeVisible()
  await page.getByRole('dialog').getByText('取消').click()
  await expect(row(app, '302室')).toContainText('待上传：1')
  // The one result comes from the unanswered save. The refused question has uploaded nothing, and
  // the copy on the phone is still pending.
  expect(await stored(app, 'FW0201')).toEqual(['锁舌错位 0'])
})

test('houses of an assessment get scores, which stay when the text is corrected', async ({ app }) => {
  await app.login()
  await app.open('/pages/workspace/good/detail/index?goodsCode=GO3004')
  await app.tap('开始服务')
  await app.tap('确定')
  await app.top.getByText('进行中').click()
  await app.top.getByText('房屋', { exact: true }).click()
  await app.top.getByRole('button', { name: '1单元' }).click()
  // The name contains "&" and "#", which would cut the address of the next page short if they
  // weren't escaped.
  await walk(app, '商铺A&B#1', '墙地面', '墙面平整度')
  await app.tap('新增查验结果')
  await app.top.getByRole('textbox', { name: '分数' }).fill('7.5')
  await app.top.getByLabel('问题描述').fill('偏差三毫米')
  await app.tap('提交')
  await expect(result(app, '偏差三毫米')).toContainText('分数：7.5')
  await result(app, '偏差三毫米').getByLabel('编辑').click()
  await app.top.getByLabel('问题描述').fill('偏差四毫米')
  await app.tap('提交')
  // The score wasn't entered again, so the form has to take it over from the stored result.
  await expect(result(app, '偏差四毫米')).toContainText('分数：7.5')
  await expect(app.top.locator('.result-card')).toHaveCount(1)
})

test('a result that is corrected after its photo was uploaded keeps the photo', async ({ app, page }) => {
  await openUnit(app)
  await app.tap('切换离线')
  await walk(app, '302室', '门窗', '入户门')
  await record(app, '门框变形', '一.svg')
  await back(app, '[离线]3幢/2单元')
  // Expects the list of houses in offline mode, and ends as soon as the upload was started.
  async function upload() {
    await app.tap('切换在线')
    await app.tap('立即上传')
    await app.top.getByText('全选').click()
    await app.tap('上传')
  }
  await app.next({ path: '/oss/upload', hold: true })
  // The photo will be accepted but the save of the result refused, which leaves an uploaded photo
  // with a pending result.
  await app.next({ path: enter, code: '1001', msg: '系统繁忙' })
  await upload()
  await app.pressBack()
  await app.tap('切换离线')
  await walk(app, '302室', '门窗', '入户门')
  await expect(result(app, '门框变形')).toBeVisible()
  // The upload goes on although its page was closed and the app is offline again; its outcome is
  // reported on the page that is open now.
  await app.release()
  await expect(page.getByText('上传结束，成功0条，失败1条')).toBeVisible()
  await result(app, '门框变形').getByLabel('编辑').click()
  await app.top.getByLabel('问题描述').fill('门框已校正')
  await app.tap('不合格')
  await back(app, '[离线]3幢/2单元')
  await upload()
  await expect(page.getByText('上传结束，成功1条，失败0条')).toBeVisible()
  // The photo isn't sent as part of the correction, so the 1 shows that the earlier upload is
  // still attached to the result.
  expect(await stored(app, 'FW0201')).toEqual(['门框已校正 1'])
})

/**
 * The request is held and then fails, so the server stores nothing.
 */
const lost = { hold: true, status: 503 }
/**
 * The request is held and then handled normally, so the server does its work but the killed app
 * never gets the answer.
 */
const late = { hold: true }

// After each restart the inspector uploads the pending results, and records the result if it is missing.
for (const [step, path, order] of [
  ['with a photo taken'],
  ['before the saved result has reached the server', enter, lost],
  ['before the server has answered', enter, late],
  ['once the result is stored on the phone'],
  ['while a photo is uploaded', '/oss/upload', lost],
  ['before the upload has reached the server', enter, lost],
  ['before the upload was answered', enter, late],
  ['once the upload was answered', enter, {}],
] as const) {
  test(`a house's result is stored once on the server though the app is killed ${step}`, async ({ app, page }) => {
    test.slow()
    await openUnit(app)
    // True for the five steps that concern a result stored on the phone or its upload. In the
    // other three the result is saved online from the form.
    const waits = /phone$|upload/.test(step)
    if (waits) await app.tap('切换离线')
    await walk(app, '302室', '门窗', '入户门')
    if (waits) {
      await record(app, '门框变形', '一.svg', '二.svg')
      await back(app, '[离线]3幢/2单元')
      await app.tap('切换在线')
    } else {
      await app.tap('新增查验结果')
      await addPhotos(app, '一.svg', '二.svg')
      await app.top.getByLabel('问题描述').fill('门框变形')
    }
    // The steps without a path kill the app right here: with an open form, or with the result
    // stored on the phone.
    if (path) {
      // Earlier steps may have sent the same request, so the wait below compares with this number.
      const before = (await app.requests(path)).length
      await app.next({ path, ...order })
      if (waits) {
        await app.tap('立即上传')
        await app.top.getByText('全选').click()
        await app.tap('上传')
      } else await app.tap('不合格')
      await expect.poll(async () => (await app.requests(path)).length).toBeGreaterThan(before)
      if (step.startsWith('once the upload')) await expect(page.getByText('上传结束，成功1条，失败0条')).toBeVisible()
    }

    await page.goto('about:blank')
    // Released after the app is gone, so no answer can reach it. The fixed order is what separates
    // these cases from a slow but complete save.
    await app.release()
    await openUnit(app)
    // Pending results survive the restart and are uploaded again, even where the server already
    // has them. Only after an answered upload is nothing left to send.
    if (waits && !step.startsWith('once the upload')) {
      await app.tap('立即上传')
      await app.top.getByText('全选').click()
      await app.tap('上传')
      await expect(page.getByText('上传结束，成功1条，失败0条')).toBeVisible()
      await app.pressBack()
    }
    await walk(app, '302室', '门窗', '入户门')
    // Waits for either outcome, because the count below doesn't wait and would take a list that is
    // still loading for an empty one.
    await expect(app.top.getByText('暂无数据').or(result(app, '门框变形'))).toBeVisible()
    if (!waits && !(await result(app, '门框变形').count())) await record(app, '门框变形', '一.svg', '二.svg')
    await expect(result(app, '门框变形')).toBeVisible()
    // One entry with both photos: neither lost nor doubled, whichever moment the app was killed
    // at.
    expect(await stored(app, 'FW0201')).toEqual(['门框变形 2'])
    await back(app, '3幢/2单元')
    await app.tap('切换离线')
    // The 0 behind the name shows that no copy is left on the phone that could be uploaded once
    // more.
    await expect(row(app, '302室')).toContainText(/302室0$/)
  })
}
