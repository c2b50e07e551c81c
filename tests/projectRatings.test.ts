/*
 * Drives the rating, summary and report file pages of a project in a browser, and checks both what
 * the pages show and what the app sends. A test logs in, opens an address and acts as a user;
 * `sent` then reads the request bodies back in order. Answers that should be lost, held or refused
 * are set with `app.next` before the action that causes the request, so these steps can't change
 * places. The module holds constants and helpers but no state that passes from one test to the
 * next.
 */
import type { ProjectFile } from '../src/common/api/projectFiles'
import type { SentEvaluation } from '../src/common/api/projectRatings'
import type { ReportConfigChange } from '../src/common/api/projectReports'
import type { SentSummary } from '../src/common/api/projectSummary'
import { choosePhotos, photos } from './choosePhotos'
import { colleagueOf } from './colleague'
import { habits } from './habits'
import { inTheHand } from './inTheHand'
import { type App, expect, test } from './support'

const items = '/pages/workspace/teamwork/items'
const named = 'projectCode=XM2001&communityId=3001&projectName=业主大会'
const ratings = `${items}/rate/index?${named}`
const summary = `${items}/summary/index?${named}`
const edited = `${items}/rate/add/index?projectCode=XM2001&code=PJ1002`
const api = '/teamwork/tk'

/**
 * Gives one body per request, in the order of sending, so the length of the result also counts the
 * requests. `Body` is a mere cast: a wrong type argument isn't noticed at run time.
 */
const sent = async <Body = object>(app: App, path: string) => (await app.requests(api + path)).map(({ body }) => body as Body)
/**
 * `exact` keeps a group from being found by a part of its name. The radio is found by its label,
 * so a count of 3 looks for "3星".
 */
const stars = (app: App, name: string, count: number) =>
  app.top.getByRole('group', { name, exact: true }).getByRole('radio', { name: `${count}星` })

habits('ratings and summary of a project', {
  pages: [ratings, `${items}/rate/add/index?projectCode=XM2001`, edited, summary],
  loads: [
    [ratings, `${api}/project/user/evaluation/list`, '唱票现场秩序好'],
    [`${items}/rate/add/index?projectCode=XM2001`, `${api}/project/evaluation/member`, '现场执行'],
    [edited, `${api}/user/evaluation/detail`, '录音文件'],
    [summary, `${api}/project/summarize/detail`, '现场执行'],
  ],
  changes: {
    'a rating that was corrected': {
      below: ratings,
      // Several cards can have this button, and Playwright refuses to click a locator that matches
      // more than one element, hence `first()`.
      async make(app) {
        await app.top.getByRole('button', { name: '编辑' }).first().click()
        await app.top.getByLabel('姓名').fill('傅清和先生')
        await app.tap('保存')
      },
      path: `${api}/project/evaluation/modify`,
      shows: (app) => expect(app.top.getByText('傅清和先生')).toBeVisible(),
    },
  },
})

test("a rating is entered with its recording and corrected, and doesn't count after its deletion", async ({ app, page }) => {
  await app.login()
  await app.open(ratings)
  await app.tap('录入评价')
  // The empty form is submitted first, to see the check of required fields before anything is
  // filled in.
  await app.tap('提交')
  await expect(page.getByText('请完善必填信息')).toBeVisible()
  await app.top.getByLabel('姓名').fill('沈怀瑾')
  await app.top.getByLabel('手机号码').fill('13800007399')
  // The wait has to begin before the tap, or the event could pass unheard. It is awaited only
  // after the tap, because no chooser opens until then.
  const chooser = page.waitForEvent('filechooser')
  await app.tap('上传录音')
  await (await chooser).setFiles({ name: '回访.wav', mimeType: 'audio/wav', buffer: Buffer.from('RIFF') })
  await expect(app.top.getByText('回访.wav')).toBeVisible()

  // The place of the click within the star matters. At x = 12 it counts as half a star, so the
  // third star gives 2.5 stars, and at 20 points a star the request below carries 50.
  await stars(app, '响应速度', 3).click({ position: { x: 12, y: 22 } })
  await expect(app.top.getByRole('group', { name: '响应速度' })).toContainText('一般')
  // At x = 30 the click counts as the whole star: 4 stars make 80 points. `last()` picks one
  // radio, as the locator may match more than one.
  await stars(app, '沈嘉宁', 4)
    .last()
    .click({ position: { x: 30, y: 22 } })
  await app.top.getByText('没有提前预约').click()
  // The response gets lost, but the rating is stored once.
  await app.next({ path: `${api}/project/evaluation/add`, drop: true })
  await app.tap('提交')
  await expect(app.title).toHaveText('工作评价')
  const added = await sent<SentEvaluation>(app, '/project/evaluation/add')
  // `toMatchObject` ignores further fields but does compare the length of an array. A second
  // request after the lost response would therefore fail here.
  expect(added).toMatchObject([{ projectCode: 'XM2001', source: 2, evaluationName: '沈怀瑾', voiceUrl: expect.stringContaining('.wav') }])
  // The second entry is the dimension set to 2.5 stars. The five that the test left alone are sent
  // with the full 100.
  expect(added[0].dimensionsList.map(({ score }) => score)).toEqual([100, 50, 100, 100, 100, 100])
  // The second member has 4 stars, so 80, and the code of the tapped tag. Members without a tap
  // are sent too, with 100 and an empty list of tags.
  expect(added[0].memberScoreList.map(({ score, tagList }) => [score, tagList])).toEqual([
    [100, []],
    [80, ['2-2']],
    [100, []],
  ])

  const card = app.card('沈怀瑾')
  await expect(card).toContainText('没有提前预约')
  await card.getByRole('button', { name: '编辑' }).click()
  // The right half of the fifth star gives 5 × 20 = 100, which the card shows after the change is
  // saved.
  await stars(app, '响应速度', 5).click({ position: { x: 30, y: 22 } })
  await app.tap('保存')
  await expect(card).toContainText('响应速度：100')

  const box = card.getByRole('checkbox').nth(1)
  const total = app.card('项目评价').first().locator('header b')
  // Read before the box is ticked, since the value is compared twice: it must return when the tick
  // is removed, and must be gone when the rating is deleted.
  const score = await total.textContent()
  // The 61.5 is served by the answer below, so the header shows it only if the page asks for the
  // detail again after the tick.
  const rated = { status: true, score: 61.5, dimensionsResponse: [{ dimensionsName: '响应速度', score: 61.5 }] }
  await app.next({ path: `${api}/project/evaluation/detail`, body: { code: '0000', msg: '', data: rated } })
  await box.click()
  await expect(box).toBeChecked()
  await expect(total).toHaveText('61.5')
  // The response gets lost, but the server has removed the tick: the page shows the new state.
  await app.next({ path: `${api}/member/evaluation/status/change`, drop: true })
  await box.click()
  await expect(box).not.toBeChecked()
  await expect(total).toHaveText(score!)

  await card.getByRole('button', { name: '删除' }).click()
  await expect(app.top.getByRole('dialog')).toContainText('沈怀瑾')
  await app.tap('确定')
  await expect(card).toHaveCount(0)
  // This holds as long as the deleted rating differs from the average of the others. With equal
  // scores the total would stay the same, so keep the scores entered above away from that average.
  await expect(total).not.toHaveText(score!)
})

test('a recording that first failed to load can be played later, and a recording that replaces it can be played at once', async ({
  app,
  page,
}) => {
  await app.login()
  // `times: 1` aborts a single request for the recording, and later ones go through. The route
  // must exist before the page opens, because the page starts loading the recording by itself.
  await page.route(/\.(wav|mp3)/, (route) => route.abort(), { times: 1 })
  const failed = page.waitForEvent('requestfailed', (request) => request.resourceType() === 'media')
  await app.open(edited)
  // Playing is tried only after the first load has certainly failed. Without this wait the tap
  // could come before the failure, and the test would no longer cover a second attempt.
  await failed
  await app.tap('播放')
  await expect(app.top.getByRole('button', { name: '暂停' })).toBeVisible()
  const chooser = page.waitForEvent('filechooser')
  await app.tap('上传录音')
  // The content is four bytes, which no browser can play. That is enough for an upload, and it
  // makes the new recording easy to tell from the old one.
  await (await chooser).setFiles({ name: '补录.wav', mimeType: 'audio/wav', buffer: Buffer.from('RIFF') })
  await expect(app.top.locator('.recording-card')).toContainText('补录.wav')
  await expect(app.top.locator('.recording-card')).toContainText('-0:00')
  await app.tap('播放')
  // The message proves that the new recording is the one being played: the old one has just been
  // played without trouble and would have shown the pause button instead.
  await expect(page.getByText('音频播放失败')).toBeVisible()
})

test("a project that is closed for ratings can't be rated, and a switch returns after a failed change", async ({ app, page }) => {
  await app.login()
  await app.open(ratings)
  const opened = app.top.getByRole('switch', { name: '开启评价' })
  // A refusal comes as a normal answer with another code, and the page shows its `msg` to the
  // user. It applies to one request, so the second click further down succeeds.
  await app.next({ path: `${api}/project/evaluation/switch/change`, code: '9999', msg: '汇报期间不能关闭' })
  await opened.click()
  await expect(page.getByText('汇报期间不能关闭')).toBeVisible()
  // The click was refused, so the switch has to go back to what the server still holds.
  await expect(opened).toBeChecked()
  await app.tap('分享')
  await expect.poll(() => app.asked('share')).toHaveLength(1)
  await opened.click()
  await expect(app.top.getByText('尚未开启评价')).toBeVisible()
  await expect(app.top.getByRole('button', { name: '录入评价' })).toHaveCount(0)
  await app.tap('分享')
  await expect(page.getByText('请开启评价后进行分享')).toBeVisible()

  // The server sends no data for a project that has no ratings and isn't open for them.
  await app.open(`${items}/rate/index?projectCode=XM2002`)
  // `opened` is a locator and is looked up again at each use, so here it finds the switch of the
  // project opened last.
  await opened.click()
  await expect(page.getByText('已开启评价')).toBeVisible()
  // The next tap needn't wait until the page has loaded again.
  await opened.click()
  await expect(page.getByText('已关闭评价')).toBeVisible()
  // Two quick taps must end at off. If the second tap went by the state loaded before the first
  // one, it would switch the ratings on again.
  await expect(opened).not.toBeChecked()
})

test('a summary keeps the typed text while photos are added', async ({ app, page }) => {
  await app.login()
  await app.open(summary)
  expect(await inTheHand(app)).toEqual([])
  // The blank at the end is there on purpose. It must come through the other page and the request
  // unchanged, which the checks below compare exactly.
  await app.top.getByLabel('许若溪的总结').fill('资料归档及时 ')
  await choosePhotos(app, '合影.svg', '公告.svg')
  // The summary starts with 3 photos: 3 + 2 = 5 here, and 4 after one is deleted. The same 4 are
  // expected after coming back and in the request.
  await expect(photos(app)).toHaveCount(5)
  await app.top.getByLabel('删除照片').first().click()
  // The user opens another page above the summary, and goes back.
  await app.open(ratings)
  await app.pressBack()
  await expect(app.top.getByLabel('许若溪的总结')).toHaveValue('资料归档及时 ')
  await expect(photos(app)).toHaveCount(4)
  await app.tap('提交')
  await expect(page.getByText('提交成功')).toBeVisible()
  const [saved] = await sent<SentSummary>(app, '/project/summarize/modify')
  expect(saved!.imageList).toHaveLength(4)
  expect(saved!.memberSummarizeList.map(({ tagName, summarize }) => [tagName, summarize])).toContainEqual(['资料管理', '资料归档及时 '])
  // Just one text was typed, yet the request carries the entries of all three members.
  expect(saved!.memberSummarizeList).toHaveLength(3)
})

test('files are offered to the community, with tags and a new name', async ({ app, page }) => {
  await app.login()
  await app.open(`${items}/report/index?${named}`)
  // The name of the button starts with the file name and goes on with other text such as tags, so
  // only the start is anchored. The anchor also keeps "清单.xlsx" from matching "../物资清单.xlsx", on
  // which the check after the renaming relies.
  const file = (name: string) => app.top.getByRole('button', { name: new RegExp(`^${name}`) })
  await expect(file('业主群答疑汇总.txt')).toBeVisible()
  const upload = async () => {
    const chooser = page.waitForEvent('filechooser')
    await app.tap('上传资料')
    await (
      await chooser
    ).setFiles(['规约.pdf', '清单.xlsx'].map((name) => ({ name, mimeType: 'application/pdf', buffer: Buffer.from(name) })))
  }
  // If one upload fails, no file is added.
  await app.next({ path: '/oss/upload', wait: 1 })
  await app.next({ path: '/oss/upload', status: 500, times: 2 })
  await upload()
  await expect(page.getByText('文件上传失败，请重试')).toBeVisible()
  // Adding the files is a separate request after the uploads. It must not be sent for one file
  // alone when the other has failed.
  expect(await sent(app, '/project/file/add')).toEqual([])
  await upload()
  await app.top.getByText('设置标签').click()
  await app.tap('财务公示')
  // The page below has a save button as well, so the search is limited to the sheet.
  await app.top.locator('.bottom-sheet').getByRole('button', { name: '保存' }).click()
  await expect(file('清单.xlsx')).toContainText('财务公示')

  await file('清单.xlsx').click()
  await page.getByText('重命名').click()
  // The list shows this name as typed, with its leading "../", while the downloaded file is called
  // "物资清单.xlsx".
  await app.top.getByLabel('文件名称').fill('../物资清单.xlsx')
  // The old list disappears even if the new list fails to load: otherwise the next change of tags would send the old name.
  await app.next({ path: '/teamwork/tk/project/file/list', status: 500, times: 3 })
  await app.top.locator('.van-dialog').getByRole('button', { name: '保存' }).click()
  await expect(file('清单.xlsx')).toHaveCount(0)
  await app.tap('重新加载')
  // The tag set under the old name is still there, so renaming must not drop it.
  await expect(file('../物资清单.xlsx')).toContainText('财务公示')
  const download = page.waitForEvent('download')
  await file('../物资清单.xlsx').click()
  await page.getByText('下载', { exact: true }).click()
  expect((await download).suggestedFilename()).toBe('物资清单.xlsx')
})

test('a new file gets its own tags, even if the list is late and an older file has the same name', async ({ app, page }) => {
  await app.login()
  await app.open(`${items}/report/index?${named}`)
  const files = app.top.getByRole('button', { name: /^业主群答疑汇总.txt/ })
  await expect(files).toHaveCount(1)
  // Requests from opening the page must be over before the hold is set. Otherwise the hold could
  // catch one of them instead of the list that is loaded after the upload.
  await app.allLoaded()
  await app.next({ path: '/teamwork/tk/project/file/list', hold: true })
  const chooser = page.waitForEvent('filechooser')
  await app.tap('上传资料')
  await (await chooser).setFiles({ name: '业主群答疑汇总.txt', mimeType: 'text/plain', buffer: Buffer.from('第二期') })
  // The sheet opens while the new list is still held, when the page knows just the older file of
  // this name. The tags must nevertheless go to the new one.
  await app.top.getByText('设置标签').click()
  await app.release()
  await app.tap('工程资料')
  await app.top.locator('.bottom-sheet').getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('标签设置成功')).toBeVisible()
  await expect(files).toHaveCount(2)
  // The newest file comes first.
  await expect(files.first()).toContainText('工程资料')
  await expect(files.last()).not.toContainText('工程资料')
})

test("a change of a file's tags keeps all tags that the user hasn't tapped, also right after the last change", async ({ app, page }) => {
  await app.login()
  await app.open(`${items}/report/index?${named}`)
  const file = app.top.getByRole('button', { name: /^业主群答疑汇总.txt/ })
  const sheet = app.top.locator('.bottom-sheet')
  // `meanwhile` runs after the tag is tapped and before it is saved, so it can change the file on
  // the server while the sheet shows older tags.
  async function addTag(name: string, meanwhile?: () => Promise<unknown>) {
    await file.click()
    await page.getByText('标签', { exact: true }).click()
    await sheet.getByRole('button', { name }).click()
    await meanwhile?.()
    await sheet.getByRole('button', { name: '保存' }).click()
    // Without this wait, the next call could act on the sheet that is just closing.
    await expect(sheet).toHaveCount(0)
  }
  await addTag('财务公示', async () => {
    const colleague = await colleagueOf(app)
    const { fileList } = await colleague.get<{ fileList: ProjectFile[] }>(`${api}/project/file/list?projectCode=XM2001`)
    const { code, name } = fileList.find((other) => other.name === '业主群答疑汇总.txt')!
    // The colleague stores a list with a single tag, so saving the sheet must add the tapped tag
    // to the stored list rather than send the list it was opened with.
    await colleague.post(`${api}/project/file/modify`, { projectCode: 'XM2001', fileList: [{ code, name, tagList: ['WJ04'] }] })
  })
  await addTag('会议资料')
  // Two of the tags were tapped here; the third, "工程资料", comes from the colleague's change. Losing
  // any of them means that an outdated list was sent.
  for (const tag of ['会议资料', '财务公示', '工程资料']) await expect(file).toContainText(tag)

  // A new name whose response got lost can be taken back.
  await file.click()
  await page.getByText('重命名').click()
  const save = async (name: string) => {
    await app.top.getByLabel('文件名称').fill(name)
    await app.top.locator('.van-dialog').getByRole('button', { name: '保存' }).click()
  }
  await app.next({ path: `${api}/project/file/modify`, drop: true })
  await save('答疑.txt')
  await app.saidUnanswered()
  // The server has already stored "答疑.txt", although the page got no answer. The original name
  // must therefore be sent, and not be skipped as unchanged.
  await save('业主群答疑汇总.txt')
  await expect(page.getByText('重命名成功')).toBeVisible()
  await expect(file).toHaveCount(1)
})

test("a user who requests access to the report is approved, and shows in the report's list of readers", async ({ app, page }) => {
  await app.login()
  await app.open(`${items}/report/index?${named}`)
  await app.top.getByText('有 9 个申请待审核').click()
  await app.tap('通过')
  await expect(page.getByText('请先选择要审核的申请')).toBeVisible()
  // Two of the 9 requests are chosen, which leaves the 7 expected below.
  for (const phone of ['13800007422', '13800007410']) await app.top.getByRole('button', { name: phone }).click()
  expect(await inTheHand(app)).toEqual([])
  await app.tap('通过')
  // Going back meanwhile closes only the sheet: the page below may have unsaved settings.
  await app.next({ path: '/teamwork/tk/project/report/auth/modify', hold: true })
  await app.tap('确定')
  await expect(page.getByText('处理中...')).toBeVisible()
  await app.pressBack()
  await app.release()
  await expect(app.top.getByText('有 7 个申请待审核')).toBeVisible()
  await app.top.getByText('有 7 个申请待审核').click()
  await app.tap('已通过')
  await app.top.locator('li', { hasText: '13800007422' }).getByRole('button', { name: '拒绝' }).click()
  await expect(app.top.getByText('13800007422确定要拒绝该申请吗？')).toBeVisible()
  await app.tap('确定')
  await expect(app.top.getByText('13800007422')).toHaveCount(0)
  // The first list is stored on approval, with both numbers added behind the existing readers in
  // the order of the taps. The second is stored after the refusal and lacks the refused number.
  const readers = ['13800000007,13900005120,13800007422,13800007410', '13800000007,13900005120,13800007410']
  const stored = async () => (await sent<ReportConfigChange>(app, '/project/report/config/set')).map((body) => body.showTargetPhone)
  expect(await stored()).toEqual(readers)
  await app.top.getByRole('tab', { name: '手动填写' }).click()
  await expect(app.top.getByRole('textbox', { name: '汇报给' })).toHaveValue(readers[1]!)
  await app.top.locator('.bottom-sheet').getByRole('button', { name: '保存' }).click()
  await app.tap('确定')
  await expect(page.getByText('保存成功')).toBeVisible()
  // Saving the settings by hand sends the current list a third time. An outdated list in the sheet
  // would bring the refused reader back.
  expect(await stored()).toEqual([...readers, readers[1]])
})
