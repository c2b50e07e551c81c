/*
 * Builds one test for each entry of two tables. The first table describes work on a record far
 * down a long list, after which the list must show the change and keep its place. The second
 * describes records that a dialog handles, where a quick second tap on the same spot must not open
 * the same record again. The loops hold the common steps, the entries supply the addresses, texts
 * and buttons.
 */
import type { Locator } from '@playwright/test'
import { type App, expect, test } from './support'

interface LongList {
  /**
   * The part after `/pages/workspace/`, with its query if it needs one.
   */
  address: string
  tab?: string
  /** Text of a record far down, and text that the record shows after the work. Without `shows` the record disappears. */
  record: string
  shows?: string
  /** Record that must stay in view. The default is `record`. */
  stays?: string
  /**
   * Has to end with the list on top again, because the checks that follow look at the top page.
   * `card` is searched anew by the text of `record` at each use, so an edited record must still
   * contain that text.
   */
  work: (app: App, card: Locator) => Promise<unknown>
}

const tap = async (app: App, ...buttons: string[]) => {
  for (const button of buttons) await app.tap(button)
}

const ownLogs = { address: 'teamwork/mine/index', tab: '发布' }

const lists: Record<string, LongList> = {
  'a ballot': {
    address: 'vote/result/index?code=VS1201&communityId=3031',
    record: '商铺D（转角）',
    shows: 'P20009',
    async work(app, card) {
      await card.getByText('表决票录入/查看').click()
      await tap(app, '新增表决票', '下一步', '电话')
      await app.top.getByPlaceholder('请输入投票码').fill('P20009')
      await tap(app, '提交', '确定', '回到投票列表')
      // The title proves that the ballot is stored before the test returns to the long list.
      await expect(app.title).toHaveText('共1张表决票')
      await app.pressBack()
    },
  },
  'a community hidden in the mini program': {
    address: 'manage/community/communityAuditPage',
    record: '杨柳郡四季',
    shows: '小程序展示',
    async work(app, card) {
      await card.getByText('小程序隐藏').click()
      await app.tap('确定')
    },
  },
  'a return visit': {
    address: 'visitSchedule/index',
    record: '7幢业主代表',
    stays: '核对候选人材料',
    async work(app, card) {
      await card.getByText('完成').click()
      await app.top.getByRole('dialog').getByRole('button', { name: '完成' }).click()
    },
  },
  'an application to serve': {
    address: 'good/users/new/index?goodsCode=GO2001&type=1000',
    tab: '申请记录',
    record: '柳如风',
    shows: '已驳回',
    async work(app, card) {
      await card.getByRole('button', { name: '审核' }).click()
      await tap(app, '全部驳回', '驳回')
    },
  },
  'a corrected work log': {
    ...ownLogs,
    record: '车库排水沟',
    shows: '排水沟已疏通',
    async work(app, card) {
      await card.getByRole('button', { name: '编辑' }).click()
      // The new text still contains 车库排水沟, so the card is found again, and adds 已疏通, which `shows`
      // looks for.
      await app.top.getByLabel('服务内容').fill('车库排水沟已疏通')
      await app.tap('保存')
      await expect(app.title).toHaveText('发布成功')
      await app.pressBack()
    },
  },
  'a corrected work log at a node': {
    ...ownLogs,
    record: '公告张贴收尾',
    shows: '南门岗亭',
    async work(app, card) {
      await card.getByRole('button', { name: '编辑' }).click()
      await app.top.getByRole('textbox', { name: '服务地点' }).fill('南门岗亭')
      await app.tap('保存')
      await expect(app.title).toHaveText('保存成功')
      await app.pressBack()
    },
  },
  'a work log with other readers': {
    ...ownLogs,
    record: '公告张贴收尾',
    shows: '公告张贴收尾',
    async work(app, card) {
      await card.getByRole('button', { name: '公开范围' }).click()
      await app.top.getByRole('radio').nth(1).click()
      await app.tap('完成')
      await expect(app.top.getByRole('tab', { name: '发布' })).toBeVisible()
    },
  },
  'a deleted work log': {
    ...ownLogs,
    record: '7 幢未见公告',
    stays: '公告张贴收尾',
    // The record vanishes, so its neighbour, named in `stays`, has to mark the place in the list.
    async work(app, card) {
      await card.getByRole('button', { name: '删除' }).click()
      await tap(app, '直接删除', '确定')
    },
  },
}

// If an entry has no `stays`, the default in the destructuring takes the record itself.
for (const [what, { address, tab, record, shows, stays = record, work }] of Object.entries(lists))
  test(`a long list keeps its place after the work on a record: ${what}`, async ({ app }) => {
    await app.login()
    await app.open(`/pages/workspace/${address}`)
    const cards = app.top.locator('.paged-list .card')
    if (tab) await app.top.getByRole('tab', { name: tab }).click()
    const card = cards.filter({ hasText: record })
    // Scrolling to the last card makes the list load more. The short limit of 200 ms lets the
    // block repeat quickly until the record turns up, for 30 seconds at most.
    await expect(async () => {
      await cards.last().scrollIntoViewIfNeeded()
      await expect(card).toBeVisible({ timeout: 200 })
    }).toPass({ timeout: 30_000 })
    await card.scrollIntoViewIfNeeded()
    await work(app, card)
    // Waits for the new state before the position is checked; the list as it was before the work
    // would pass that check too early.
    if (shows) await expect(card).toContainText(shows)
    else await expect(card).toHaveCount(0)
    await expect(cards.filter({ hasText: stays })).toBeInViewport()
  })

interface HandledRecord {
  address: string
  tab?: string
  /** Chip that filters the list. */
  filter?: string
  /** Button on each record, and the buttons in its dialog, which names the record. */
  button: string
  fill?: (app: App) => Promise<unknown>
  answers: string[]
  /** Path of a list that loads right after the change, and how often the open dialog requests this list before. */
  loadsAtOnce?: [path: string, before: number]
}

const handled: Record<string, HandledRecord> = {
  'a return visit': { address: 'visitSchedule/index', button: '完成', answers: ['完成'] },
  'a candidate': { address: 'ywh/record?code=CP1001', filter: '待审核', button: '审核', answers: ['正式候选人', '确认'] },
  'an application to serve': {
    address: 'good/users/new/index?goodsCode=GO2001&type=1000',
    tab: '申请记录',
    button: '审核',
    answers: ['全部驳回', '驳回'],
  },
  'a deleted ballot': {
    address: 'vote/result/voteCode/codeList?code=VS1201-C303100020&subjectCode=VS1201',
    button: '删除表决票',
    answers: ['确认'],
  },
  'a released vote code': {
    address: 'vote/result/voteCode/uncaging?id=1001&voteCode=A10086|B30522',
    button: '确定解绑',
    answers: ['确认'],
  },
  'a SIP account': {
    address: 'callSetting/pim/sipAccountPage',
    button: '关联话务员',
    async fill(app) {
      await app.top.getByPlaceholder('请输入话务员昵称').fill('静怡')
      await app.top.getByRole('radio', { name: '欧阳静怡' }).click()
    },
    answers: ['确定'],
    loadsAtOnce: ['/cs/v2/sip/account/page', 2],
  },
  'an SMS signature': {
    address: 'sms/smsSignPage',
    filter: '未审核/审核中',
    button: '审核',
    answers: ['确认'],
    loadsAtOnce: ['/sms/sign/manage/list', 1],
  },
  'a deleted answer': {
    address: 'survey/answer/index?surveyCode=WJ2002',
    button: '删除问卷',
    answers: ['确认'],
    loadsAtOnce: ['/wj/answer/no/participant/page', 0],
  },
}

for (const [what, { address, tab, filter, button, fill, answers, loadsAtOnce }] of Object.entries(handled))
  test(`a quick second tap on the same place doesn't open the record that was just handled: ${what}`, async ({ app }) => {
    await app.login()
    await app.open(`/pages/workspace/${address}`)
    if (tab) await app.top.getByRole('tab', { name: tab }).click()
    if (filter) await app.tap(filter)
    await app.allLoaded()
    // The locator is resolved at each use. Before the work it means the record to handle, later
    // whichever record is first in the list by then.
    const first = app.top.getByText(button, { exact: true }).first()
    const dialog = app.top.getByRole('dialog')
    await first.click()
    // The dialog names its record, so its text serves as an identity. It is read before `fill` can
    // change the content.
    const about = await dialog.textContent()
    if (loadsAtOnce) {
      const [path, before] = loadsAtOnce
      // Lets the requests of the open dialog pass after 1 ms, so that the hold meets the one after
      // the change. For the SIP account, with `before` 2, the third request is held; for the
      // deleted answer, with 0, the first.
      if (before) await app.next({ path, wait: 1, times: before })
      await app.next({ path, hold: true })
    }
    await fill?.(app)
    for (const answer of answers) await dialog.getByRole('button', { name: answer, exact: true }).click()
    // While the response is held, the list can't have been renewed by it, so this tap comes before
    // the next record has moved up.
    await first.click()
    if (loadsAtOnce) await app.release()
    // On a busy machine the list may have loaded before the second tap, which then opens the next record.
    await expect(async () => {
      // Taps again only if no dialog is open. A dialog that still shows the handled record isn't
      // replaced, so if it stays, the block fails after 30 seconds.
      if (!(await dialog.count())) await first.click({ timeout: 1000 })
      expect(await dialog.textContent({ timeout: 1000 }), 'the next record').not.toBe(about)
    }).toPass({ timeout: 30_000 })
  })
