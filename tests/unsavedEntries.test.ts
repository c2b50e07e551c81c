/*
 * Checks for a table of forms that going back asks before it drops an entry, and doesn't ask when
 * there is none. Each table row gives an address and the ways to make an entry, and the loop turns
 * it into one test, so a new form needs only a new row. A second, smaller table covers taps that
 * are still waiting for a response when the user goes back. There the question about leaving and
 * the dialog of the tap compete, and only the question may be open.
 */
import { type App, expect, test } from './support'

/**
 * One row of the table. Without takeBack, the form is simply left untouched in the first half of
 * the test.
 */
interface Form {
  address: string
  /** Makes a first entry. */
  enter: (app: App) => Promise<unknown>
  /** Makes an entry and takes it back. */
  takeBack?: (app: App) => Promise<unknown>
  /** Data that the page below would hand over, by storage key. */
  stored?: Record<string, unknown>
}

const workspace = '/pages/workspace'
/**
 * Takes the first field with exactly this label. The text 12 also suits fields for amounts.
 */
const type = (label: string) => (app: App) => app.top.getByLabel(label, { exact: true }).first().fill('12')
const tap = (name: string) => (app: App) => app.top.getByText(name, { exact: true }).first().click()

/**
 * The first click of the pair makes the choice and the second removes it, so the form ends without
 * an entry.
 */
const tapTwice = (name: string) => (app: App) => app.top.getByRole('button', { name, exact: true }).first().dblclick()

const forms: Record<string, Form> = {
  'a work log': { address: `${workspace}/teamwork/worklog/modules/LogEdit`, enter: type('服务地点') },
  'the description of a questionnaire': {
    address: `${workspace}/wj/detail/index?key=WQ2001`,
    enter: type('描述'),
    // Single keys leave the present description as it was, whereas fill would replace it. The
    // Backspace goes to the page's keyboard because the field has the focus by then.
    takeBack: async (app) => {
      await app.top.getByLabel('描述', { exact: true }).press('1')
      await app.page.keyboard.press('Backspace')
    },
  },
  'the schedule of a meeting': {
    address: `${workspace}/vote/detail/modules/subjectSchedule?subjectCode=VS1001`,
    enter: (app) => app.top.getByPlaceholder('请输入公告地点').fill('东门岗亭'),
    takeBack: tap('文本模式'),
  },
  'an inspection result': {
    address: `${workspace}/eval/resultEdit?assignCode=XC3001&pointCode=LC03011&assignDataCode=XF0102&itemId=1`,
    enter: type('问题描述'),
  },
  'the place of a public area': {
    address: `${workspace}/eval/addPublicItem?assignCode=XC3001&communityId=3001&editMode=false`,
    // The place is chosen level by level, from the group of houses to the building and its unit,
    // so the clicks have to keep this order.
    async enter(app) {
      await tap('选择位置')(app)
      for (const name of ['南苑组团', '3幢', '2单元']) await app.page.getByRole('menuitemradio', { name, exact: true }).click()
    },
  },
  'a remark for a sign-in': { address: `${workspace}/eval/sign/sign?code=XC3001`, enter: type('备注') },
  'a ballot at the door': {
    address: `${workspace}/vote/offline/vote/vote?subjectCode=VS1201`,
    enter: tap('赞同'),
    takeBack: tapTwice('赞同'),
  },
  'a ballot in the office': {
    address: `${workspace}/vote/result/voteCode/inputResult?sCode=VS1201&eCode=VS1201-C303100020`,
    enter: tap('赞同'),
  },
  'a ballot by phone': {
    address: `${workspace}/vote/result/vote/vote?subjectCode=VS1001&subjectInsId=1001&voterId=8103`,
    enter: tap('赞同'),
  },
  'a survey at the door': {
    address: `${workspace}/survey/server/offline/visit/answer?surveyCode=WJ2001&participantCode=WJ2001-C303100004`,
    enter: tap('基本满意'),
  },
  'a survey in the office': {
    address: `${workspace}/survey/answer/ticketRecord?surveyCode=WJ2001&participantCode=P1`,
    enter: tap('基本满意'),
  },
  'an older questionnaire': {
    address: `${workspace}/wj/write/index?key=WQ2002&type=2`,
    enter: (app) => app.top.getByRole('textbox').first().fill('12'),
  },
  'corrected answers': {
    address: `${workspace}/wj/write/edit/index?key=WQ2001&id=80368`,
    enter: (app) => app.top.getByRole('textbox').first().fill('12'),
  },
  'a supervision report': {
    address: `${workspace}/monitor/supervision/report/add?projectCode=JL3001&reportType=1`,
    enter: type('工作内容'),
  },
  'an asset': {
    address: `${workspace}/monitor/supervision/add-point/index?itemCode=WLM&formCode=ZCBWLM`,
    enter: type('资产名称'),
    // Confirms the form that is chosen already.
    async takeBack(app) {
      await app.top.getByRole('button', { name: '监理信息表单' }).click()
      await app.tap('确定')
    },
    stored: { workspaceSupervisionProjectInfo: { assignCode: 'JL3001' } },
  },
  'the result of a call': {
    address: `${workspace}/voice/call/index?voterCode=VS1201-C303100016&projectKey=VS1201`,
    enter: type('备注信息'),
    stored: { voice_syh_caller: '13800000001' },
  },
  'a claim': { address: `${workspace}/reimbursement/apply/index?category=1003`, enter: type('费用金额') },
  'declared costs': { address: `${workspace}/good/balance/otherFee/addOtherFee?code=VS1201`, enter: type('费用金额') },
  'a new project': { address: `${workspace}/process/create`, enter: (app) => app.top.getByRole('textbox').first().fill('12') },
  'people for a service': { address: `${workspace}/good/users/new/dispatch?code=GO2001&type=1000`, enter: tap('陆承泽') },
  'a return visit': { address: `${workspace}/visitSchedule/modules/addNewAppoint`, enter: type('预约内容') },
}

for (const [name, { address, enter, takeBack, stored = {} }] of Object.entries(forms)) {
  test(`the way back asks before it drops ${name}`, async ({ app, page }) => {
    const question = app.top.getByRole('dialog').filter({ hasText: '您还未保存是否直接退出？' })
    await app.login()
    // Runs after the login, when the app's own storage is at hand, and before the form opens and
    // might read it. Each value is stored as JSON under its key with the app's prefix.
    await page.evaluate((records) => {
      for (const [key, record] of Object.entries(records)) localStorage.setItem(`corvane:${key}`, JSON.stringify(record))
    }, stored)
    await app.open(address)
    await app.allLoaded()
    // Remembered to tell later whether the form is still open or has been left.
    const route = await app.route()
    await takeBack?.(app)
    await app.pressBack()
    // The first half: an untouched form, or one whose entry was taken back, closes without a
    // question.
    await expect.poll(() => app.route(), 'the form has no entries').not.toBe(route)

    // The second half starts with a newly opened form, so nothing from the first visit has to be
    // undone.
    await app.open(address)
    await app.allLoaded()
    await enter(app)
    await app.pressBack()
    await question.getByRole('button', { name: '取消' }).click()
    await expect(question).toBeHidden()
    // Cancelling the question must leave the user on the form, where the entry can still be saved.
    expect(await app.route()).toBe(route)
    // The button on the page has to ask just as the phone's back button did above.
    await app.tap('返回')
    await question.getByRole('button', { name: '直接退出' }).click()
    await expect.poll(() => app.route()).not.toBe(route)
  })
}

/** Forms with an entry, and a button that opens a dialog once a held request has its response. */
const waitingTaps = {
  'on a new fee': {
    async fill(app: App) {
      await app.open(`${workspace}/good/balance/parttimeFee/addFee?code=VS1201&type=offline&gCode=GO2001&uCode=OP1001`)
      await app.top.getByText('请选择服务日期').click()
      await app.tap('确认')
      // Set after the date has been chosen, so that the hold meets the next calculation of the
      // amount.
      await app.next({ path: '/settle/server/amount/overview', hold: true })
    },
    button: '提交',
    opens: '添加确认',
  },
  'on an older questionnaire at the door': {
    async fill(app: App) {
      // The hold comes before the opening here, so it also catches a code that the page requests
      // by itself while loading.
      await app.next({ path: '/wj/offline/code/get', hold: true })
      await app.open(`${workspace}/wj/write/index?id=70002&key=WQ2001&type=3`)
      await app.top.getByRole('textbox').first().fill('12')
    },
    button: '确定',
    opens: '本次投票码',
  },
  'on a visit to a house that has voted': {
    async fill(app: App) {
      await app.open(`${workspace}/vote/offline/index?code=VS1201`)
      await app.top.locator('.card').filter({ hasText: '1幢1单元201室' }).getByRole('button', { name: '拜访记录' }).click()
      await app.tap('更新拜访记录')
      await app.top.getByLabel('拜访备注').fill('下午在家')
      // Lets the page finish its own requests first. Otherwise one of them could use up the hold
      // that is meant for the tap.
      await app.allLoaded()
      await app.next({ path: '/poll/vote/elector/detail', hold: true })
    },
    button: '去投票',
    opens: '投票提醒',
  },
}

for (const [where, { fill, button, opens }] of Object.entries(waitingTaps)) {
  test(`a tap ${where} that is still loading ends without an effect while the way back asks`, async ({ app }) => {
    const dialogs = app.top.getByRole('dialog')
    await app.login()
    await fill(app)
    await app.tap(button)
    await app.pressBack()
    // The one dialog is the question about leaving, as the tap's own dialog still lacks its
    // response.
    await expect(dialogs).toHaveCount(1)
    await app.release()
    await app.allLoaded()
    // The response has arrived by now, but it must not open a second dialog over the question.
    await expect(dialogs).toHaveCount(1)
    await app.tap('取消')
    // The dropped tap must not leave the button blocked: after the user decides to stay, the same
    // tap works and opens its dialog.
    await app.tap(button)
    await expect(dialogs).toContainText(opens)
  })
}
