/*
 * Fills in the form of a point in a browser and checks what reaches the server. Tests open a point
 * with its own form through its address, or use openForm to put a form and rules of their own in
 * its place. Then app.next holds, drops or refuses a reply, and the recorded requests show how
 * often data were sent and with which content; sent shortens them to comparable texts. Such a
 * reply has to be set up before the action that asks for it.
 */
import type { FormLogicRule, SupervisionFormItem } from '../src/common/api/supervision'
import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const task = '/pages/workspace/monitor/property-supervision/task/index'
const form = 'projectCode=JL3002&formCode=WYB01'
/**
 * Points opened this way share the project JL3002, the form WYB01 and the plan JH3001. Just the
 * point differs.
 */
const point = (itemCode: string) => `${task}?itemCode=${itemCode}&${form}&cycleCode=JH3001`
const ticket = '/eval/supervision/form/ticket'
const submit = '/eval/supervision/item/form/submit'

habits('supervision of a point', {
  pages: [point('WY01'), point('WY03')],
  loads: [[point('WY01'), ticket, '秩序维护']],
})

const headings = (app: App) => app.top.getByRole('main').getByRole('heading', { level: 2 })
/**
 * A table with one row names it without a number, while several rows are numbered from 1. The
 * exact match keeps 未完成的报修 from also finding 未完成的报修1.
 */
const row = (app: App, name: string) => app.top.getByRole('region', { name, exact: true })

/**
 * The value is text for each type of field, with lists and tables as JSON inside it. In the
 * expectations below, status 3 marks a finding and 2 a normal answer.
 */
interface Answer {
  formItemCode: string
  fieldValue: string
  status: number
}

/**
 * Builds a rule that shows one field while another has the given value. The value is text even if
 * the other field is a number, as with '10' below.
 */
const showWhen = (targetCode: string, relateCode: string, value: string) => ({
  targetType: 2,
  targetAction: 'SHOW',
  targetCode,
  logicExpressionGroupList: [{ condition: 'and', logicExpression: [{ relateCode, condition: 'EQUAL', valueList: [value] }] }],
})

/** Opens a point with the given form instead of its own. */
async function openForm(app: App, formItemList: SupervisionFormItem[], ...rules: FormLogicRule[]) {
  await app.login()
  // Opening the point asks for the form and its rules, so both replies are set before that.
  await app.next({
    path: ticket,
    body: { code: '0000', data: { code: 7001, dimensionFormItemList: [{ dimensionCode: 'WX-WY04', formItemList }] } },
  })
  // Without rules an empty list is sent, so the point's usual rules can't act on the replaced
  // form.
  await app.next({ path: '/eval/supervision/form/logic/list', body: { code: '0000', data: rules } })
  await app.open(point('WY04'))
}

/** Returns the sent dimensions of each request, with the answers as "code=value/status". */
async function sent(app: App): Promise<string[][][]> {
  const lists = (await app.requests(submit)).map(
    ({ body }) => body.dimensionFormDataList as { dimensionCode: string; formItemDataList: Answer[] }[],
  )
  // An answer with code ZX03, value 24 and status 2 becomes "ZX03=24/2". The code of the dimension
  // comes first in its list.
  return lists.map((list) =>
    list.map(({ dimensionCode, formItemDataList }) => [
      dimensionCode,
      ...formItemDataList.map(({ formItemCode, fieldValue, status }) => `${formItemCode}=${fieldValue}/${status}`),
    ]),
  )
}

/**
 * The extra text goes inside the picture and makes it larger while it stays valid. The plain
 * picture has 95 bytes; 300 blanks make it 395, beyond the limit of 300 in a test below.
 */
const picture = (more = '') => ({
  name: '现场.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from(`<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/>${more}</svg>`),
})

async function choosePhoto(app: App, within = app.top, photo = picture()) {
  await within.getByLabel('添加照片').click()
  // The wait starts before the tap that opens the chooser and is awaited after it. Awaiting it
  // here would block, and starting it later could miss the event.
  const chooser = app.page.waitForEvent('filechooser')
  await app.page.getByText('从相册选择').click()
  await (await chooser).setFiles(photo)
}

async function chooseFiles(app: App, ...names: string[]) {
  const chooser = app.page.waitForEvent('filechooser')
  await app.tap('文件上传')
  // The files go into one choice and share a general MIME type, so just their names tell the kinds
  // apart.
  await (await chooser).setFiles(names.map((name) => ({ name, mimeType: 'application/octet-stream', buffer: Buffer.from(name) })))
}

test('a point is filled in on a single screen and submitted once', async ({ app, page }) => {
  await app.login()
  await app.open(point('WY04'))
  await expect(headings(app)).toHaveText(['01.秩序维护', '02.环境卫生', '03.报修处理'])
  await expect(app.top.getByLabel('巡更次数')).toHaveCount(0)
  await app.tap('提交')
  await expect(page.getByText('门岗在岗必填')).toBeVisible()

  await app.top.getByRole('radio', { name: '脱岗' }).click()
  // The limit is two findings, so the third tap is refused and the first two stay chosen. They are
  // sent as ["1","2"].
  for (const found of ['着装不整', '访客未登记', '车辆乱停']) await app.top.getByRole('checkbox', { name: found }).click()
  await expect(page.getByText('最多选择2项')).toBeVisible()
  await expect(app.top.getByRole('checkbox', { name: '车辆乱停' })).not.toBeChecked()
  await app.top.getByRole('button', { name: '夜间每两小时一次' }).click()
  await expect(page.getByText('查看近三天的巡更记录')).toBeVisible()
  await page.getByLabel('关闭').click()

  // A tap on a standard's picture doesn't choose the option. For options with pictures the heading shows the finding.
  await app.top.getByLabel('堆放杂物的监理标准').click()
  await expect(page.getByText('通知住户当日清理')).toBeVisible()
  await page.getByLabel('关闭').click()
  await expect(app.top.getByRole('radio', { name: '堆放杂物' })).not.toBeChecked()
  await app.top.getByRole('radio', { name: '堆放杂物' }).click()
  await app.top.getByRole('switch', { name: '楼道环境需整改' }).click()
  await expect(headings(app).nth(1)).toHaveText('02.需整改环境卫生')

  // A table that is hidden again has no required fields and is emptied. A finding needs no text.
  await app.top.getByRole('radio', { name: '有未完成' }).click()
  // The choice 有未完成 has brought up the table, whose empty row now blocks the submit.
  await app.tap('提交')
  await expect(page.getByText('报修内容必填')).toBeVisible()
  await app.top.getByRole('radio', { name: '全部完成' }).click()
  await app.top.getByRole('switch', { name: '其他说明需整改' }).click()
  // The last number is corrected to its limits, however soon the form is sent.
  await app.top.getByLabel('巡更次数').fill('-99')

  // The held response keeps the first submit open while the second click of the double click
  // arrives.
  await app.next({ path: submit, hold: true })
  await app.top.getByRole('button', { name: '提交' }).dblclick()
  await expect.poll(() => app.requests(submit)).toHaveLength(1)
  await app.release()
  await expect(page.getByText('已提交')).toBeVisible()
  await expect.poll(() => app.route()).not.toContain('supervision')
  // The typed -99 arrives as 24. The hidden table is sent as an empty list with status 2, and the
  // finding without text as an empty value with status 3. A second submit would add another entry
  // to the outer list.
  expect(await sent(app)).toEqual([
    [
      ['ZX-WY04', 'ZX01=2/3', 'ZX02=["1","2"]/3', 'ZX03=24/2'],
      ['HJ-WY04', 'HJ01=blocked/3'],
      ['WX-WY04', 'WX04=1/2', 'WX01=[]/2', 'WX03=/3'],
    ],
  ])
  expect((await app.requests(submit))[0].body).toMatchObject({ itemCode: 'WY04', projectCode: 'JL3002', cycleCode: 'JH3001' })
})

test('typed data stay during a submit, after a failed submit, and when the user leaves the page', async ({ app, page }) => {
  await app.login()
  await app.open(point('WY01'))
  const remark = app.top.getByLabel('其他说明', { exact: true })
  await remark.fill('第一句')
  await app.next({ path: submit, hold: true })
  await app.tap('提交')
  await expect.poll(() => app.requests(submit)).toHaveLength(1)
  // This text is typed after the request was sent, so the success that follows covers the first
  // sentence only and the page must stay open.
  await remark.fill('第一句，第二句')
  await app.release()
  await expect(page.getByText('已提交')).toBeVisible()

  await app.pressBack()
  await expect(page.getByText('您还未保存是否直接退出？')).toBeVisible()
  // A refused save has to leave the dialog open, since the next step taps the same button again.
  await app.next({ path: submit, code: '9999', msg: '服务繁忙' })
  await app.tap('保存并退出')
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await app.tap('保存并退出')
  await expect.poll(() => app.route()).not.toContain('supervision')
  await app.open(point('WY01'))
  await expect(remark).toHaveValue('第一句，第二句')

  // Nothing was changed since the page was opened, so going back asks no question.
  await app.pressBack()
  await expect.poll(() => app.route()).not.toContain('supervision')
  // The three are the held submit, the refused one and its repetition.
  expect(await app.requests(submit)).toHaveLength(3)
})

test('a remark added later removes no finding without a question', async ({ app, page }) => {
  await app.login()
  await app.open(point('WY04'))
  // The first visit leaves two findings, 楼道环境 and 其他说明, which the second visit could overwrite.
  await app.top.getByRole('radio', { name: '在岗' }).click()
  await app.top.getByRole('radio', { name: '全部完成' }).click()
  await app.top.getByRole('radio', { name: '堆放杂物' }).click()
  for (const name of ['楼道环境', '其他说明']) await app.top.getByRole('switch', { name: `${name}需整改` }).click()
  await app.tap('提交')
  await expect.poll(() => app.route()).not.toContain('supervision')

  await app.open(point('WY04'))
  // A number alone is changed. The findings of the first visit aren't marked again, so sending now
  // would record both as normal.
  await app.top.getByLabel('巡更次数').fill('6')
  const question = page.getByText('楼道环境、其他说明将记为正常')
  await app.tap('提交')
  await expect(question).toBeVisible()
  await app.tap('取消')
  await app.pressBack()
  // Saving on the way out must ask the same question as the button 提交.
  await app.tap('保存并退出')
  await expect(question).toBeVisible()
  await app.tap('取消')
  // Cancelling the question also closes the dialog about leaving, and the user is back at the
  // form.
  await expect(page.getByText('您还未保存是否直接退出？')).toHaveCount(0)
  await app.top.getByRole('switch', { name: '楼道环境需整改' }).click()
  await app.tap('提交')
  await expect(page.getByText('其他说明将记为正常')).toBeVisible()
  await app.tap('确定')
  await expect.poll(() => app.route()).not.toContain('supervision')
  // Takes the second request and skips its first dimension. The hallway, marked again, keeps
  // status 3, while the confirmed 其他说明 falls to 2.
  const [, [, hallway, repairs]] = (await sent(app)) as [string[][], [string[], string[], string[]]]
  expect([hallway, repairs]).toEqual([
    ['HJ-WY04', 'HJ01=blocked/3'],
    ['WX-WY04', 'WX04=1/2', 'WX01=[]/2', 'WX03=/2'],
  ])
})

test("a form that failed to load can't be sent, and a message names a missing code", async ({ app, page }) => {
  await app.login()
  await app.next({ path: ticket, status: 503 })
  await app.open(`${point('WY01')}&dimensionCode=HJ-WY01`)
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  await expect(app.top.getByRole('button', { name: '提交' })).toHaveCount(0)
  await app.tap('重新加载')
  // The dimensionCode in the address limits the form to one dimension, and its number starts at
  // 01.
  await expect(headings(app)).toHaveText(['01.环境卫生'])

  const codes = { projectCode: 'JL3002', formCode: 'WYB01', cycleCode: 'JH3001' }
  // Each entry has the message on opening and the one on submit. They differ for formCode alone.
  for (const [missing, atFirst, atTap] of [
    ['projectCode', '缺少项目编码', '缺少项目编码'],
    ['formCode', '缺少监理表单编码', '缺少表单编码'],
    ['cycleCode', '缺少周期编码', '缺少周期编码'],
  ] as const) {
    await app.open(`${task}?${new URLSearchParams({ pointId: 'WY01', ...codes, [missing]: '' })}`)
    await expect(page.getByText(atFirst)).toBeVisible()
    // The first message must be gone before the tap. Where both texts are the same, the last
    // expectation would otherwise pass on the old one.
    await expect(page.getByText(atFirst)).toHaveCount(0)
    await app.tap('提交')
    await expect(page.getByText(atTap)).toBeVisible()
  }
  const before = (await app.pages()).length
  await app.open(`${task}?${form}&cycleCode=JH3001`)
  await expect(page.getByText('缺少资产编码')).toBeVisible()
  // A page without the code of a point closes itself, so the number of pages returns to what it
  // was.
  await expect.poll(async () => (await app.pages()).length).toBe(before)
  // The two are the failed load and its repetition. The addresses with a missing code asked for no
  // form.
  expect(await app.requests(ticket)).toHaveLength(2)
  expect(await app.requests(submit)).toEqual([])
})

test('a required field that appears only with the last number is checked, however soon the form is sent', async ({ app, page }) => {
  await openForm(
    app,
    [
      { code: 'N', title: '次数', type: 'number', options: { max: 10 } },
      { code: 'W', title: '原因', type: 'input', options: { required: true } },
    ],
    showWhen('W', 'N', '10'),
  )
  // The limit turns 99 into 10, the very value that shows 原因. The correction comes with the submit
  // at the latest, so the rules must be applied again before the required fields are checked.
  await app.top.getByLabel('次数').fill('99')
  await expect(app.top.getByLabel('原因')).toHaveCount(0)
  await app.tap('提交')
  await expect(page.getByText('原因必填')).toBeVisible()
  expect(await app.requests(submit)).toEqual([])
})

test('rows of a table can be moved while numbers are typed and photos uploaded', async ({ app, page }) => {
  await app.login()
  await app.open(point('WY01'))
  await app.top.getByRole('radio', { name: '有未完成' }).click()
  await row(app, '未完成的报修').getByLabel('报修内容').fill('路灯')
  // The upload stays open until after the submit, so the row is copied and deleted while its photo
  // is under way.
  await app.next({ path: '/oss/upload', hold: true })
  await choosePhoto(app, row(app, '未完成的报修'))
  await expect(app.top.getByText('上传中')).toBeVisible()
  await app.tap('提交')
  await expect(page.getByText('有图片上传中，请稍候')).toBeVisible()

  // The copy doesn't contain the photo that is still being uploaded. After the deletion the second row becomes the first.
  await row(app, '未完成的报修').getByRole('button', { name: '复制' }).click()
  await row(app, '未完成的报修2').getByLabel('报修内容').fill('门禁')
  await row(app, '未完成的报修2').getByLabel('超时天数').fill('5.5')
  // The exact name leaves out buttons whose longer names contain 删除. The row that goes is the one
  // with the open upload.
  await row(app, '未完成的报修1').getByRole('button', { name: '删除', exact: true }).click()
  await expect(row(app, '未完成的报修').getByText('需整改')).toBeVisible()
  // With its row gone, the upload no longer counts as pending and can't block the submit.
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  expect(await inTheHand(app)).toEqual([])
  await app.tap('提交')
  await expect(page.getByText('已提交')).toBeVisible()
  // The upload is let go only now, which shows that the submit didn't wait for it.
  await app.release()
  const [[, , repairs]] = (await sent(app)) as [string[][]]
  // A table is sent as a list of rows, each a list of cells with a status of its own. The typed
  // 5.5 becomes 5. The comparison is of JSON text, so the order of the keys matters too.
  const cells = [
    [
      { formItemCode: 'WX11', fieldValue: '门禁', status: 2 },
      { formItemCode: 'WX12', fieldValue: '5', status: 3 },
    ],
  ]
  // One cell with a finding goes with status 3 for the whole table.
  expect(repairs).toContain(`WX01=${JSON.stringify(cells)}/3`)
})

test("refused photos and files aren't added, and a photo is uploaded even if its field is hidden meanwhile", async ({ app, page }) => {
  await openForm(
    app,
    [
      {
        code: 'R',
        title: '有无照片',
        type: 'radio',
        value: '1',
        options: {
          options: [
            { value: '1', label: '有' },
            { value: '2', label: '无' },
          ],
        },
      },
      { code: 'P', title: '照片', type: 'image', options: { maxSize: 300, maxCount: 2 } },
      { code: 'F', title: '通知书', type: 'file', options: { accept: [' PDF', '.Docx'], maxCount: 2 } },
    ],
    showWhen('P', 'R', '1'),
  )

  // One choice holds a refused and an accepted file: the message appears and the PDF is still
  // added. The accepted endings work despite the blank, the dot and the capitals in the form.
  await chooseFiles(app, '说明.txt', '通知.pdf')
  await expect(page.getByText('仅支持pdf、docx')).toBeVisible()
  await expect(app.top.getByText('通知.pdf')).toBeVisible()
  // Two drops make a repeated attempt at the upload fail as well, so the user gets to see the
  // message.
  await app.next({ path: '/oss/upload', drop: true, times: 2 })
  await chooseFiles(app, '附件.DOCX')
  await expect(page.getByText('部分文件上传失败，请重试')).toBeVisible()
  await chooseFiles(app, '附件.DOCX')
  await expect(app.top.getByText('附件.DOCX')).toBeVisible()
  // The list is full with two files, so the tap gives a message instead of asking for another one.
  await app.tap('文件上传')
  await expect(page.getByText('最多上传2个文件')).toBeVisible()

  await choosePhoto(app, app.top, picture(' '.repeat(300)))
  await expect(page.getByText('图片大小超出限制')).toBeVisible()
  await expect(app.top.getByAltText('照片')).toHaveCount(0)
  await app.next({ path: '/oss/upload', hold: true })
  await choosePhoto(app)
  await expect(app.top.getByText('上传中')).toBeVisible()
  // This choice hides the photo field while its upload is held. The response then arrives with the
  // field out of view.
  await app.top.getByRole('radio', { name: '无' }).click()
  await expect(app.top.getByLabel('添加照片')).toHaveCount(0)
  await app.release()
  await app.top.getByRole('radio', { name: '有' }).click()
  // The photo must have been kept for the hidden field, without being chosen again.
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
  await expect(app.top.getByText('上传中')).toHaveCount(0)
  await app.tap('提交')
  await expect(page.getByText('已提交')).toBeVisible()

  // Skips the answer of the radio, which leaves the photo and the files in the order of the form.
  const [{ formItemDataList }] = (await app.requests(submit))[0].body.dimensionFormDataList as [{ formItemDataList: Answer[] }]
  const files = formItemDataList.slice(1).map(({ fieldValue }) => JSON.parse(fieldValue) as { title: string; url: string }[])
  expect(files.map((list) => list.map(({ title }) => title))).toEqual([[expect.stringContaining('.svg')], ['通知.pdf', '附件.DOCX']])
  // Fetching each address proves that the sent links lead to stored files.
  for (const { url } of files.flat()) expect((await fetch(url)).ok).toBe(true)
})

test('a submit whose response got lost counts as a single visit, unless its data have changed since', async ({ app, page }) => {
  const records = '/eval/supervision/records'
  await app.login()
  await app.open(point('WY01'))
  const remark = app.top.getByLabel('其他说明', { exact: true })
  await remark.fill('第一句')
  // The page asks for the records once on opening. This request must be out of the way, or it
  // would use up one of the drops set below.
  await expect.poll(() => app.requests(records)).toHaveLength(1)
  // The network is still down when the app asks whether the server has the visit.
  await app.next({ path: submit, drop: true })
  // With the records out of reach too, the app can't learn whether the visit was stored, so it has
  // to report the error.
  await app.next({ path: records, drop: true, times: 2 })
  await app.tap('提交')
  await expect(page.getByText('网络异常，请检查网络后重试')).toBeVisible()
  await remark.fill('第二句')
  // The response is lost again, but this time the records can be read, and the app can tell that
  // the visit has arrived.
  await app.next({ path: submit, drop: true })
  await app.tap('提交')
  await expect(page.getByText('已提交')).toBeVisible()
  await expect.poll(() => app.route()).not.toContain('supervision')
  // One request for each text: the changed text had to be sent, and its lost response led to no
  // third submit.
  expect(await app.requests(submit)).toHaveLength(2)
  await app.open(point('WY01'))
  await expect(remark).toHaveValue('第二句')
})
