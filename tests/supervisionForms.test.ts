/*
 * Fills in supervision forms dimension by dimension and checks what each step sends, also when
 * responses are slow, refused or lost. Moving on saves the current dimension, rules decide from
 * the answers which items and dimensions show, and the final submit ends the visit. The requests
 * of a visit are tied together by a batch code, which the first one can't have yet. Some tests
 * replace the form and its rules with small ones of their own. Those responses must be queued
 * before the page opens, because they are used up in the order of the requests.
 */
import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

// With the permissions granted in advance no prompt of the browser interrupts the photo steps.
test.use({ permissions: ['camera', 'geolocation'], geolocation: { latitude: 30.2767, longitude: 120.1509 } })

const task = '/pages/workspace/monitor/supervision/task/index'
/**
 * An address without a dimension starts at the first one. Tests that need a later dimension append
 * its code.
 */
const asset = (itemCode: string, formCode = 'JLB01') => `${task}?itemCode=${itemCode}&projectCode=JL3001&formCode=${formCode}`
const ticket = '/eval/supervision/form/ticket'
const submit = '/eval/supervision/form/submit'
const rules = '/eval/supervision/form/logic/list'

habits('supervision forms', {
  pages: [asset('WLM03'), `${asset('WLM03')}&dimensionCode=KG-WLM03`, asset('ZM02', 'JLB03')],
  loads: [[asset('WLM03'), ticket, '检查概况']],
})

const heading = (app: App) => app.top.getByRole('main').getByRole('heading', { level: 2 })

/**
 * Waits for the heading after the choice, so that the next step can't act on fields of the
 * dimension being left.
 */
async function goTo(app: App, dimension: string) {
  await app.top.getByLabel('选择序号').click()
  await app.page.getByRole('listitem').filter({ hasText: dimension }).click()
  await expect(heading(app)).toContainText(dimension)
}

/** Returns the code and the answers of each sent dimension. */
const sent = async (app: App): Promise<string[][]> =>
  (await app.requests(submit)).map(({ body }) => [
    String(body.dimensionCode),
    ...(body.formItemDataList as { formItemCode: string; fieldValue: string; status: number }[]).map(
      ({ formItemCode, fieldValue, status }) => `${formItemCode}=${fieldValue}/${status}`,
    ),
  ])

const picture = {
  name: '裂缝.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>'),
}

/**
 * All files get the same type, so a refusal of "说明.txt" can only come from the name.
 */
async function chooseFiles(app: App, ...names: string[]) {
  const chooser = app.page.waitForEvent('filechooser')
  await app.tap('文件上传')
  await (await chooser).setFiles(names.map((name) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') })))
}

/**
 * `within` limits the search to one row of a table. The menu with the album lies outside the row
 * and is therefore looked up on the whole page.
 */
async function choosePhoto(app: App, within = app.top) {
  await within.getByLabel('添加照片').click()
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择').click()
  await (await chooser).setFiles(picture)
}

test('an asset is supervised: the answers decide which dimensions show, and a single visit contains them all', async ({ app, page }) => {
  await app.login()
  await app.open(asset('WLM01'))
  await expect(heading(app)).toHaveText('01、检查概况')
  await app.tap('下一条')
  // A required answer is missing, so the form stays at the first dimension and sends nothing.
  await expect(page.getByText('检查日期必填')).toBeVisible()
  await app.top.getByRole('button', { name: '检查日期' }).click()
  // Only the year is chosen on purpose, which is why the expected date leaves month and day open.
  await app.turnWheels('1998年')
  await expect(app.top.getByRole('button', { name: '清除' }), "a date can't be cleared").toHaveCount(0)
  await app.top.getByRole('radio', { name: '抽查' }).click()
  // The fourth tool exceeds the limit of three and isn't added, so the request holds
  // ["1","2","3"].
  for (const tool of ['响鼓锤', '裂缝宽度尺', '红外热像仪', '无人机']) await app.top.getByRole('checkbox', { name: tool }).click()
  await expect(page.getByText('最多选择3项')).toBeVisible()
  await app.tap('下一条')
  await expect(page.getByText('已保存')).toBeVisible()

  await expect(heading(app)).toHaveText('02、外墙面层与保温')
  expect(await inTheHand(app)).toEqual([])
  await expect(app.top.getByLabel('裂缝长度')).toHaveCount(0)
  await app.top.getByLabel('开裂渗水的监理标准').click()
  await expect(page.getByRole('heading', { name: '缝宽大于 0.3 mm' })).toBeVisible()
  // The standards of an item form a sequence: the chosen answer opens its own, and the neighbour
  // can be reached from there.
  await page.getByLabel('上一个标准').click()
  await expect(page.getByRole('heading', { name: '缝宽不大于 0.3 mm' })).toBeVisible()
  await page.getByLabel('关闭').click()
  await app.top.getByRole('radio', { name: '开裂渗水' }).click()
  // The switch turns the status of the answer from 2 into 3, hence "leak/3" in the first request
  // of this dimension.
  await app.top.getByRole('switch', { name: '外墙面层状况需整改' }).click()
  // The last number is corrected to its limits, however soon the form is sent.
  await app.top.getByLabel('裂缝长度').fill('99.99')
  await expect(heading(app)).toContainText('需整改')
  await app.top.getByLabel('添加照片').click()
  await page.getByText('拍照').click()
  await expect(page).toHaveURL(/type=supervision.*maxCount=9\b/)
  // A video reports width 0 until the stream has delivered its size. A photo taken earlier would
  // have no picture.
  await expect.poll(() => app.top.locator('video').evaluate((video: HTMLVideoElement) => video.videoWidth)).toBeGreaterThan(0)
  await app.tap('拍照')
  await app.top.getByRole('button', { name: '✓' }).click()
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
  // The upload has to end before moving on, since a photo still uploading blocks the form.
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await app.tap('下一条')
  await expect(heading(app)).toHaveText('03、空鼓与脱落')
  await app.top.getByLabel('位置').fill('东侧窗角')
  await app.tap('下一条')
  await expect(heading(app)).toHaveText('04、整改安排')
  await app.top.getByLabel('责任单位').fill('广厦建工')
  // Both files are chosen at once. The refused one must not take the accepted one with it.
  await chooseFiles(app, '说明.txt', '整改通知书.PDF')
  await expect(page.getByText('仅支持pdf、docx、jpg')).toBeVisible()
  await expect(app.top.getByText('整改通知书.PDF')).toBeVisible()
  await app.tap('下一条')
  // The finding in the second dimension has made the fourth and fifth appear. Their absence later
  // depends on undoing it.
  await expect(heading(app)).toHaveText('05、通知住户')

  // Without the leak the dimensions about repairs and notices are hidden again.
  await goTo(app, '外墙面层与保温')
  // Going back shows the stored state: the switch is still on, and 99.99 has been lowered to the
  // limit, 50.0.
  await expect(app.top.getByRole('switch', { name: '外墙面层状况需整改' })).toBeChecked()
  await expect(app.top.getByLabel('裂缝长度')).toHaveValue('50.0')
  await app.top.getByRole('radio', { name: '面层完好' }).click()
  await app.top.getByRole('switch', { name: '外墙面层状况需整改' }).click()
  await app.tap('下一条')
  await expect(heading(app)).toHaveText('03、空鼓与脱落')
  // "提交" has taken the place of "下一条". The second click of a double click on "下一条" sends nothing.
  const before = (await app.requests(submit)).length
  // Browsers put the number of successive clicks into `detail`, so 2 marks the second click of a
  // double click.
  await app.top.getByRole('button', { name: '提交' }).dispatchEvent('click', { detail: 2 })
  // A wrongly sent request would need a moment to appear, so the count is compared only once the
  // page is idle.
  await app.allLoaded()
  expect(await app.requests(submit)).toHaveLength(before)
  await app.tap('提交')
  await expect(page.getByText('已提交')).toBeVisible()
  await expect.poll(() => app.route()).not.toContain('supervision')

  // Dimensions that were hidden again are sent as well, with empty answers, so that the repairs
  // entered earlier don't remain on the server. The crack length disappears in the same way:
  // "MC02=50.0" first, "MC02=" later.
  expect((await sent(app)).map(([code, ...answers]) => [code, answers.join(' ')])).toEqual([
    ['GK-WLM01', expect.stringMatching(/^GK01=1998-\d\d-\d\d\/2 GK03=2\/2 GK04=\["1","2","3"\]\/2$/)],
    ['MC-WLM01', expect.stringMatching(/^MC01=leak\/3 MC02=50.0\/2 MC04=\[{"size":.*\/2$/)],
    ['KG-WLM01', expect.stringContaining('东侧窗角')],
    ['ZG-WLM01', expect.stringMatching(/^ZG01=广厦建工\/2 ZG03=\[{"size":8,"title":"整改通知书.PDF","url":"http.*","md5":".*"}\]\/2$/)],
    ['MC-WLM01', expect.stringMatching(/^MC01=good\/2 MC02=\/2 MC04=/)],
    ['KG-WLM01', expect.stringContaining('东侧窗角')],
    ['ZG-WLM01', 'ZG01=/2 ZG02=/2 ZG03=[]/2'],
    ['TZ-WLM01', 'TZ01=[]/2 TZ02=/2'],
  ])
  // The first request has no batch code, and each later one carries the code of the visit. A set
  // of size 1 proves that no second visit was begun.
  const visits = (await app.requests(submit)).map(({ body }) => body.batchCode)
  expect([visits[0], new Set(visits.slice(1)).size]).toEqual([undefined, 1])
})

test("a form that failed to load can't be sent, and a message names a missing code", async ({ app, page }) => {
  await app.login()
  await app.next({ path: ticket, status: 503 })
  await app.open(asset('WLM03'))
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // Without the form there is nothing valid to send, so the button is missing until the reload
  // succeeds.
  await expect(app.top.getByRole('button', { name: '提交' })).toHaveCount(0)
  await app.tap('重新加载')
  await expect(heading(app)).toHaveText('01、检查概况')

  await app.open(`${task}?pointId=WLM03&formCode=JLB01`)
  await expect(page.getByText('缺少项目编码')).toBeVisible()
  // The message must vanish first. Otherwise the check after the tap could be met by the old one.
  await expect(page.getByText('缺少项目编码')).toHaveCount(0)
  await app.tap('提交')
  await expect(page.getByText('缺少项目编码')).toBeVisible()
  // A missing project code leaves the page open and blocks the submit, while a missing asset code
  // closes the page. The count of pages shows the difference.
  const before = (await app.pages()).length
  await app.open(`${task}?projectCode=JL3001`)
  await expect(page.getByText('缺少资产编码')).toBeVisible()
  await expect.poll(async () => (await app.pages()).length).toBe(before)
  expect(await app.requests(submit)).toEqual([])
})

test('on a weak network a visit sends nothing twice, and loses and undoes nothing', async ({ app, page }) => {
  await app.login()
  await app.open(`${asset('WLM03')}&dimensionCode=MC-WLM03`)
  // The response is held so that the second sentence is typed while the first is on its way. The
  // request has already taken its text, so the page must notice that the field has changed since.
  await app.next({ path: submit, hold: true })
  const remark = app.top.getByLabel('现场情况')
  await remark.fill('第一句')
  await app.tap('下一条')
  await expect.poll(async () => (await app.requests(submit)).length).toBe(1)
  await remark.fill('第一句，第二句')
  await app.release()
  await expect(heading(app)).toContainText('空鼓与脱落')

  // Text that was typed during the request is sent at the end of the visit. The server refuses this dimension at first. The next tap
  // sends the dimension again, for the same visit.
  await app.next({ path: '/eval/supervision/item/process', status: 503, times: 9 })
  await app.top.getByLabel('位置').fill('山墙')
  await app.pressBack()
  await expect(page.getByText('您还未保存是否直接退出？')).toBeVisible()
  // The refusal meets the first of two dimensions still to be saved. The page must stay open and
  // send the same dimension again before the next one.
  await app.next({ path: submit, code: '9999', msg: '服务繁忙' })
  await app.tap('保存并退出')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await expect(page.getByText('您还未保存是否直接退出？')).toBeVisible()
  await app.tap('保存并退出')
  await expect.poll(() => app.route()).not.toContain('supervision')
  const requests = await app.requests(submit)
  // Reduces each request to its code and the typed text. The pattern stops at the slash before the
  // status: "第一句/2" gives "第一句".
  expect(
    (await sent(app)).map(([code, ...answers]) => `${code} ${answers.find((answer) => /第|山墙/.test(answer))?.match(/第[^/]*|山墙/)}`),
  ).toEqual(['MC-WLM03 第一句', 'MC-WLM03 第一句，第二句', 'MC-WLM03 第一句，第二句', 'KG-WLM03 山墙'])
  // From the second request on, the refused attempt included, all carry the same batch code.
  expect(new Set(requests.slice(1).map(({ body }) => body.batchCode)).size).toBe(1)
})

test('rows of a table can be moved while numbers are typed and photos uploaded', async ({ app, page }) => {
  await app.login()
  await app.open(`${asset('WLM01')}&dimensionCode=KG-WLM01`)
  // Names must match exactly, since a single row is called "空鼓记录" and several are numbered from 1.
  // The names shift when a row is deleted.
  const row = (name: string) => app.top.getByRole('region', { name, exact: true })
  await row('空鼓记录').getByLabel('位置').fill('甲')
  await row('空鼓记录').getByRole('button', { name: '复制' }).click()
  await row('空鼓记录2').getByLabel('位置').fill('乙')
  await row('空鼓记录2').getByRole('button', { name: '复制' }).click()
  await row('空鼓记录3').getByLabel('位置').fill('丙')

  // The upload is still running when the rows above are removed. Its result must follow the row
  // and not the position: the third row ends up as the first.
  await app.next({ path: '/oss/upload', hold: true })
  await choosePhoto(app, row('空鼓记录3'))
  await expect(row('空鼓记录3').getByText('上传中')).toBeVisible()
  await app.tap('提交')
  await expect(page.getByText('有图片上传中，请稍候')).toBeVisible()
  await row('空鼓记录3').getByLabel('面积').fill('0.66')
  // This number is typed in a row that is deleted right away. Its correction must not end up in
  // the row that moves into its place.
  await row('空鼓记录2').getByLabel('面积').fill('0.33')
  await row('空鼓记录2').getByRole('button', { name: '删除', exact: true }).click()
  // After the second row is gone, the one with the photo has become the second. Removing the first
  // leaves it alone, now without a number.
  await row('空鼓记录1').getByRole('button', { name: '删除', exact: true }).click()
  await app.release()
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await expect(row('空鼓记录').getByLabel('位置')).toHaveValue('丙')
  // 0.66 is rounded to one decimal, 0.7. The row is marked as needing repair without a tap on a
  // switch, and its area is sent with status 3.
  await expect(row('空鼓记录').getByLabel('面积')).toHaveValue('0.7')
  await expect(row('空鼓记录').getByText('需整改')).toBeVisible()
  await expect(row('空鼓记录').getByAltText('照片')).toHaveCount(1)
  expect(await inTheHand(app)).toEqual([])

  await app.tap('提交')
  await expect(page.getByText('已提交')).toBeVisible()
  const [{ body }] = await app.requests(submit)
  const [{ fieldValue }] = body.formItemDataList as { fieldValue: string }[]
  // The table is JSON inside the answer, and the photo cell holds JSON once more, so reading the
  // address takes two steps of parsing.
  const cells: { formItemCode: string; fieldValue: string; status: number }[][] = JSON.parse(fieldValue)
  expect(cells.map((some) => some.map(({ formItemCode, status }) => `${formItemCode}/${status}`))).toEqual([['KG11/2', 'KG12/3', 'KG14/2']])
  // Fetching the address proves that the upload arrived, not only that the page shows a picture.
  expect((await fetch(JSON.parse(cells[0][2].fieldValue)[0].url)).ok).toBe(true)
})

test("a deleted row with a running upload doesn't delay the submit, and text typed during the last submit stays", async ({ app, page }) => {
  await app.login()
  await app.open(`${asset('WLM01')}&dimensionCode=KG-WLM01`)
  await app.top.getByLabel('位置').fill('甲')
  await app.top.getByRole('button', { name: '复制' }).click()
  await app.next({ path: '/oss/upload', hold: true })
  await choosePhoto(app, app.top.getByRole('region', { name: '空鼓记录2' }))
  await expect(app.top.getByText('上传中')).toBeVisible()
  // The upload belongs to the deleted row, so nothing is left to wait for. If it still counted,
  // the submit below would be refused.
  await app.top.getByRole('region', { name: '空鼓记录2' }).getByRole('button', { name: '删除', exact: true }).click()
  await app.next({ path: submit, hold: true })
  await app.tap('提交')
  await expect.poll(async () => (await app.requests(submit)).length).toBe(1)
  // The request already carries the old text. The page therefore has to stay open after the
  // success message, so that the next tap can send the rest.
  await app.top.getByLabel('位置').fill('甲，靠近门厅')
  await app.release()
  await expect(page.getByText('已提交')).toBeVisible()
  await expect(page.getByText('已提交')).toHaveCount(0)
  await app.tap('提交')
  await expect.poll(() => app.route()).not.toContain('supervision')
  // Only the requests for this dimension count, as hidden dimensions are sent too. The first lacks
  // the added words, the second has them.
  expect((await sent(app)).filter(([code]) => code === 'KG-WLM01').map(([, answer]) => answer.includes('门厅'))).toEqual([false, true])
})

test('a visit whose first response got lost is continued, and the user can leave during a hanging submit', async ({ app, page }) => {
  await app.login()
  await app.open(`${asset('WLM01')}&dimensionCode=KG-WLM01`)
  await app.top.getByLabel('位置').fill('甲')
  // The server handles the request but its response never arrives, so the visit has begun without
  // the page knowing its batch code.
  await app.next({ path: submit, drop: true })
  await app.tap('提交')
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  await app.top.getByLabel('位置').fill('乙')
  await app.next({ path: submit, hold: true })
  await app.tap('提交')
  await expect.poll(async () => (await app.requests(submit)).length).toBe(2)
  const [begun, again] = await app.requests(submit)
  // The second request names the visit, so the page has looked it up in between. An undefined code
  // here would have begun another visit.
  expect([begun!.body.batchCode, again!.body.batchCode]).toEqual([undefined, expect.stringMatching(/^PC/)])
  await app.pressBack()
  await app.page.getByRole('button', { name: '直接退出' }).click()
  await expect.poll(() => app.route()).not.toContain('supervision')
  // Lets the held request finish, so that it doesn't outlast the test.
  await app.release()
})

test('a remark that an answer in another dimension hides and shows again is sent at the end of the visit', async ({ app, page }) => {
  const choice = {
    code: 'R',
    title: '有无渗水',
    type: 'radio',
    options: {
      options: [
        { value: '1', label: '有' },
        { value: '2', label: '无' },
      ],
    },
  }
  // Each dimension gets a second item that no rule touches. The middle one thus stays visible when
  // its remark is hidden, and the test can still stop there.
  const dimensionFormItemList = [
    ['GK', choice],
    ['MC', { code: 'W', title: '渗水情况', type: 'input' }],
    ['KG', { code: 'P', title: '备注', type: 'input' }],
  ].map(([code, item]) => ({
    dimensionCode: `${code}-WLM04`,
    dimensionTitle: code,
    formItemList: [item, { code: `${code}X`, title: '说明', type: 'input' }],
  }))
  // The rule shows item W only while R is answered with "1". Target type 2 goes with the code of
  // an item, type 1 in a later test with that of a dimension.
  const rule = {
    targetType: 2,
    targetAction: 'SHOW',
    targetCode: 'W',
    logicExpressionGroupList: [{ condition: 'and', logicExpression: [{ relateCode: 'R', condition: 'EQUAL', valueList: ['1'] }] }],
  }
  await app.login()
  // This response never contains the sent answers.
  await app.next({ path: ticket, body: { code: '0000', data: { code: 'JLB01', dimensionFormItemList } }, times: 99 })
  await app.next({ path: rules, body: { code: '0000', data: [rule] } })
  await app.open(asset('WLM04'))

  // Answers the first dimension and moves on, which saves the answer and applies the rule to the
  // next dimension.
  const turn = async (answer: string) => {
    await app.top.getByRole('radio', { name: answer, exact: true }).click()
    await app.tap('下一条')
    await expect(heading(app)).toContainText('MC')
  }
  await turn('有')
  await app.top.getByLabel('渗水情况').fill('东侧窗角')
  await app.tap('下一条')
  await goTo(app, 'GK')
  await turn('无')
  await expect(app.top.getByLabel('渗水情况')).toHaveCount(0)
  // Sends the dimension while its remark is hidden, so the server now holds an empty one. Showing
  // the old text again is not enough after this: it has to be sent once more.
  await app.tap('下一条')
  await goTo(app, 'GK')
  await turn('有')
  await expect(app.top.getByLabel('渗水情况')).toHaveValue('东侧窗角')
  await goTo(app, 'KG')
  await app.tap('提交')
  await expect(page.getByText('已提交')).toBeVisible()
  const remarks = (await sent(app)).filter(([code]) => code === 'MC-WLM04').map(([, answer]) => answer)
  // The three values follow the three states: shown, hidden and shown again. Without the last one
  // the remark would be visible on the page but lost on the server.
  expect(remarks).toEqual(['W=东侧窗角/2', 'W=/2', 'W=东侧窗角/2'])
})

test('a number typed last shows the dimension that depends on it, and the visit continues there', async ({ app, page }) => {
  // The minimum equals the value in the rule below. Correcting a smaller number to 10 is what
  // makes the dependent dimension appear.
  const count = { code: 'N', title: '裂缝数量', type: 'number', options: { min: 10 } }
  const dimensionFormItemList = [
    ['MC', count],
    ['ZG', { code: 'Z', title: '责任单位', type: 'input' }],
  ].map(([code, item]) => ({ dimensionCode: `${code}-WLM04`, dimensionTitle: code, formItemList: [item] }))
  const rule = {
    targetType: 1,
    targetAction: 'SHOW',
    targetCode: 'ZG-WLM04',
    logicExpressionGroupList: [{ condition: 'and', logicExpression: [{ relateCode: 'N', condition: 'GREATER_EQUAL', valueList: ['10'] }] }],
  }
  await app.login()
  await app.next({ path: ticket, body: { code: '0000', data: { code: 'JLB01', dimensionFormItemList } } })
  await app.next({ path: rules, body: { code: '0000', data: [rule] } })
  await app.open(asset('WLM04'))
  // While the second dimension is hidden the first is also the last, so it offers to submit. This
  // also shows that the rule has loaded.
  await expect(app.top.getByRole('button', { name: '提交' })).toBeVisible()
  // The app corrects a number only after the user has finished typing.
  await page.clock.install()
  await app.top.getByLabel('裂缝数量').tap()
  await page.keyboard.type('1.')
  // Moves the page's timers on by five seconds. The unfinished "1." must survive, although it lies
  // below the minimum.
  await page.clock.runFor(5000)
  // The app goes to the background and returns.
  await app.top.getByLabel('裂缝数量').dispatchEvent('blur')
  await app.top.getByLabel('裂缝数量').dispatchEvent('focus')
  // The digit continues the old text. Had the field been corrected meanwhile, the result would not
  // be 1.5.
  await page.keyboard.type('5')
  await expect(app.top.getByLabel('裂缝数量')).toHaveValue('1.5')
  // The tap first raises 1.5 to 10, which meets the rule. The visit then has to go on to the new
  // dimension instead of ending: one request is sent, with N=10.
  await app.tap('提交')
  await expect(heading(app)).toContainText('ZG')
  expect(await sent(app)).toEqual([['MC-WLM04', 'N=10/2']])
})

test("rules that load while the album is open don't remove the chosen photo", async ({ app }) => {
  const options = { options: [{ value: '1', label: '有' }] }
  const formItemList = [
    { code: 'R', title: '有无渗水', type: 'radio', options },
    { code: 'C', title: '渗水原因', type: 'radio', options },
    { code: 'W', title: '渗水情况', type: 'input' },
    { code: 'P', title: '现场照片', type: 'image' },
  ]
  // The condition holds as long as R doesn't contain "1", so it applies to the unanswered form at
  // once and hides the target.
  const hidden = (targetCode: string) => ({
    targetType: 2,
    targetAction: 'HIDE',
    targetCode,
    logicExpressionGroupList: [{ condition: 'and', logicExpression: [{ relateCode: 'R', condition: 'NOT_CONTAINS', valueList: ['1'] }] }],
  })
  await app.login()
  const dimensionFormItemList = [{ dimensionCode: 'MC-WLM04', dimensionTitle: 'MC', formItemList }]
  await app.next({ path: ticket, body: { code: '0000', data: { code: 'JLB01', dimensionFormItemList } } })
  await app.next({ path: rules, hold: true, body: { code: '0000', data: [hidden('C'), hidden('W')] } })
  await app.open(asset('WLM04'))
  await app.top.getByLabel('添加照片').click()
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择').click()
  const album = await chooser
  // The rules arrive between opening the album and choosing the picture. They hide two items above
  // the photo field, which moves from fourth to second place and must still receive the file.
  await app.release()
  await expect(app.top.getByLabel('渗水情况')).toHaveCount(0)
  await album.setFiles(picture)
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
})

test('rules whose response got lost are requested again', async ({ app }) => {
  await app.login()
  // Two lost responses leave room for a third attempt. The hidden crack length is the sign that
  // the rules arrived, as it shows without them.
  await app.next({ path: rules, drop: true, times: 2 })
  await app.open(`${asset('WLM01')}&dimensionCode=MC-WLM01`)
  await expect(app.top.getByRole('radio', { name: '开裂渗水' })).toBeVisible()
  await expect(app.top.getByLabel('裂缝长度')).toHaveCount(0)
})

test('rules that failed at each attempt load once the network is back', async ({ app, page }) => {
  await app.login()
  // Three lost responses use up all the attempts, as the count of requests confirms. The form then
  // works without rules and shows the dependent item.
  await app.next({ path: rules, drop: true, times: 3 })
  await app.open(`${asset('WLM01')}&dimensionCode=MC-WLM01`)
  await expect.poll(() => app.requests(rules)).toHaveLength(3)
  await app.allLoaded()
  await expect(app.top.getByLabel('裂缝长度')).toBeVisible()
  // The change from no network to wifi makes the page request the rules again, without a reload.
  for (const network of ['none', 'wifi']) await page.evaluate((now) => (window.phone.network = now), network)
  await expect(app.top.getByLabel('裂缝长度')).toHaveCount(0)
})

test('a visit whose last response got lost is looked up once, however many dimensions it has', async ({ app, page }) => {
  await app.login()
  await app.open(`${asset('WLM01')}&dimensionCode=KG-WLM01`)
  await app.top.getByLabel('位置').fill('甲')
  // Hidden dimensions are sent, too. Only the first look at the stored visit gets a response.
  for (const drop of [false, false, true]) await app.next({ path: submit, drop })
  for (const drop of [false, true, true]) await app.next({ path: '/eval/supervision/detail/date', drop })
  await app.tap('提交')
  await expect(page.getByText('已提交')).toBeVisible()
  // Three requests for three dimensions: the lookup has shown that the last one arrived, so it
  // isn't sent again.
  expect(await app.requests(submit)).toHaveLength(3)
})

test('leaving during a slow submit raises a question, which closes with the response', async ({ app, page }) => {
  const question = page.getByText('您还未保存是否直接退出？')
  const leaveDuringSubmit = async (answer: object) => {
    await app.next({ path: submit, hold: true, ...answer })
    await app.tap('下一条')
    // Going back before the request has left would raise the question for unsaved text, not for a
    // running submit. The counter rises with each call, so that earlier requests don't satisfy the
    // wait.
    await expect.poll(async () => (await app.requests(submit)).length).toBeGreaterThan(sentBefore)
    sentBefore++
    await app.pressBack()
    await expect(question).toBeVisible()
  }
  let sentBefore = 0
  await app.login()
  await app.open(`${asset('WLM03')}&dimensionCode=MC-WLM03`)
  await app.top.getByLabel('现场情况').fill('第一句')
  await leaveDuringSubmit({ code: '9999', msg: '服务繁忙' })
  await app.release()
  await expect(page.getByText('服务繁忙')).toBeVisible()
  // The refusal leaves the text unsaved, so the question still has a point and must stay. Only a
  // successful response closes it.
  await expect(question).toBeVisible()
  await app.pressBack()
  await leaveDuringSubmit({})
  await app.release()
  await expect(heading(app)).toContainText('空鼓与脱落')
  await expect(question).toHaveCount(0)

  // If the user chooses to save first, the page closes as soon as the data are saved.
  await app.top.getByLabel('位置').fill('山墙')
  await app.next({ path: submit, hold: true })
  await app.top.getByRole('button', { name: '上一条' }).click()
  // Two requests came from the steps before. The count is still 3 at the end, so leaving waits for
  // the running request instead of sending the same data again.
  await expect.poll(async () => (await app.requests(submit)).length).toBe(3)
  await app.pressBack()
  await app.tap('保存并退出')
  await app.release()
  await expect.poll(() => app.route()).not.toContain('supervision')
  expect(await app.requests(submit)).toHaveLength(3)
})

test('saving and leaving during a slow submit also saves the text typed since', async ({ app }) => {
  await app.login()
  await app.open(`${asset('WLM03')}&dimensionCode=MC-WLM03`)
  await app.top.getByLabel('现场情况').fill('第一句')
  await app.next({ path: submit, hold: true })
  await app.tap('下一条')
  await expect.poll(() => app.requests(submit)).toHaveLength(1)
  // The running request lacks the second sentence. Waiting for its response alone would lose it,
  // so the page has to send once more before it closes.
  await app.top.getByLabel('现场情况').fill('第一句，第二句')
  await app.pressBack()
  await app.tap('保存并退出')
  await app.release()
  await expect.poll(() => app.route()).not.toContain('supervision')
  expect(JSON.stringify(await app.requests(submit))).toContain('第一句，第二句')
})

test('leafing through a visit asks before it closes a defect that waits for another check', async ({ app, page }) => {
  await app.login()
  await app.open(`${asset('WLM04')}&dimensionCode=MC-WLM04`)
  const question = page.getByText('外墙面层状况将记为正常')
  // The stored defect would get the status for normal if the dimension were sent as it is, so the
  // page asks first.
  await app.tap('下一条')
  await expect(question).toBeVisible()
  await app.tap('取消')
  await app.top.getByLabel('现场情况').fill('已修补')
  await app.pressBack()
  // Saving on the way out raises the same question. Cancelling it also ends the attempt to leave,
  // and nothing has been sent up to here.
  await app.tap('保存并退出')
  await expect(question).toBeVisible()
  await app.tap('取消')
  await expect(page.getByText('您还未保存是否直接退出？')).toHaveCount(0)
  expect(await app.requests(submit)).toEqual([])

  await app.tap('下一条')
  await app.tap('确定')
  await expect(heading(app)).toContainText('空鼓与脱落')
  await app.tap('上一条')
  // The defect was closed by the confirmed request, so the same step no longer asks and simply
  // moves on.
  await app.tap('下一条')
  await expect(heading(app)).toContainText('空鼓与脱落')
  const answers = (await sent(app)).map(([, answer]) => answer)
  // The answer "crack" is kept and only its status becomes 2. Both passes through the dimension
  // send the same.
  expect(answers).toEqual(['MC01=crack/2', 'MC01=crack/2'])
})
