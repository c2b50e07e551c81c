/*
 * Runs the shared lost-response tests on the work around calls: the calls and their results, owner
 * data, ballots entered by staff, the distribution of calls, caller numbers and return visits. The
 * helpers bring a page to the point where one more tap sends the form, and the table combines them
 * with request paths and expected texts. The clock is installed before each test, so it is in
 * place when the app opens. Entries without `lookUp` must bring up the question before they send a
 * second time.
 */
import { type App, expect, test } from '../support'
import { lostAnswers } from '../lostAnswers'

const says = (text: string) => (app: App) => expect(app.page.getByText(text, { exact: true })).toBeVisible()
/**
 * Looks inside the dialog only, because the page behind it can have a button of the same name: a
 * ballot is sent with 提交 in the dialog that 提交 on the page has opened.
 */
const inDialog = (name: string) => (app: App) => app.top.getByRole('dialog').getByRole('button', { name, exact: true }).click()
const visitsPath = '/ballot/call/voter/visit/list'
const ballot = '/pages/workspace/vote/result/vote/vote?subjectCode=VS1001&subjectInsId=1001&voterId=8103&title=傅清和'

/** Sets the clock to a quarter past ten: owners may be called at certain hours only. */
test.beforeEach(({ page }) => page.clock.install({ time: new Date().setHours(10, 15) }))

async function openOwner(app: App) {
  await app.open('/pages/workspace/voice/assign/index?projectKey=VS1201')
  await app.card('赵梓萱').click()
  await expect(app.top.getByRole('button', { name: '拨打138****1169' })).toBeVisible()
  // Opening the page loads the visits once. Waiting for that keeps this request from mixing with
  // later ones on the same path, and gives counts a known start: one after opening, two after a
  // call.
  await expect.poll(async () => (await app.requests(visitsPath)).length).toBe(1)
}

/**
 * Takes the first match, since Playwright refuses to click if a question has several buttons with
 * the same name.
 */
const say = (app: App, question: string, wish: string) =>
  app.top.locator('.vote-question').filter({ hasText: question }).getByRole('button', { name: wish, exact: true }).first().click()

/**
 * Leaves the dialog open with the code typed in, so that sending takes only the tap on 提交 there.
 */
async function typeCode(app: App) {
  await app.tap('提交')
  await app.top.getByPlaceholder('请输入投票码').fill('C70004')
}

lostAnswers('calls', {
  'a call': {
    fill: openOwner,
    send: (app) => app.tap('拨打138****1169'),
    path: '/ballot/visit/call/syh',
    lookUp: visitsPath,
    shows: (app) => expect(app.top.getByText('拨打中，注意接听...')).toBeVisible(),
    // Within a minute a second tap counts as the same call.
    again: (app) => app.page.clock.fastForward('01:00'),
  },
  'the result of a call': {
    async fill(app) {
      await openOwner(app)
      await app.tap('拨打138****1169')
      // The first request came from opening the page and the second follows the call. Only then is
      // the result entered, so that it isn't chosen while the list is still being loaded.
      await expect.poll(async () => (await app.requests(visitsPath)).length).toBe(2)
      await app.top.getByRole('button', { name: /^拨打结果/ }).click()
      await app.top
        .getByRole('button', { name: /^号码错误/ })
        .last()
        .click()
    },
    // The result takes two taps on 确定: this one, and then the one on the question, which `answer`
    // finds in the last dialog.
    send: (app) => app.tap('确定'),
    answer: '确定',
    path: '/vote/party/modifyCallVisitInfo.do',
    lookUp: visitsPath,
    shows: says('保存成功'),
    correct: (app) => app.top.getByLabel('备注信息').fill('空号'),
  },
  "a correction of an owner's data": {
    async fill(app) {
      await openOwner(app)
      await app.tap('信息变更')
    },
    send: inDialog('确定'),
    answer: '提交',
    path: '/crm/dm/cs/owner/change',
    shows: says('修改成功'),
    // Filling in only opens the form, so the first request carries the data as loaded. The new
    // name is the difference that the test looks for between the first and the last request.
    correct: (app) => app.top.getByLabel(/^业主姓名/).fill('赵梓轩'),
  },
  'a ballot entered by staff': {
    async fill(app) {
      await app.open(ballot)
      await say(app, '选聘物业服务企业', '赞同')
      await say(app, '专项维修资金', '赞同')
      await say(app, '业主委员会委员', '从多')
      await typeCode(app)
    },
    send: inDialog('提交'),
    path: '/vote/party/userVoiceOffLineVote.do',
    lookUp: '/vote/party/getVoterVoteResult.do',
    shows: says('录入成功'),
    // The answers are on the page behind the dialog, so the dialog is cancelled and must be gone
    // before one answer changes from 赞同 to 反对. The code is then typed again, which ends in the
    // same state as `fill`, with the dialog open.
    async correct(app) {
      await inDialog('取消')(app)
      await expect(app.top.getByRole('dialog')).toHaveCount(0)
      await say(app, '专项维修资金', '反对')
      await typeCode(app)
    },
  },
  'a distribution of calls': {
    async fill(app) {
      await app.open(
        '/pages/workspace/good/settings/call/index?goodsCode=GO2001&superCode=VS1201&goodsType=1000&goodsName=大会&cId=3031&cName=翠湖',
      )
      await app.top.getByRole('tab', { name: '外呼分配' }).click()
      await app.tap('查询')
      await app.top.getByLabel('陶然分配数量').fill('7')
    },
    send: (app) => app.top.locator('.sheet').getByRole('button', { name: '确定' }).click(),
    path: '/cs/assign/call/allocation',
    shows: says('分配成功'),
    // The first request distributes 7 calls. After the change to 8 the app has to ask, and the
    // test confirms before it expects the second request.
    correct: (app) => app.top.getByLabel('陶然分配数量').fill('8'),
  },
  'a SIP account': {
    async fill(app) {
      await app.open('/pages/workspace/callSetting/pim/modules/editSipAccount?type=add')
      await app.top.getByRole('textbox', { name: 'SIP账号' }).fill('89001')
      await app.top.getByRole('textbox', { name: 'SIP密码' }).fill('sip-secret')
      await app.top.getByText('请选择外显号码').click()
      await app.top.getByText('05718883102(杭州)').click()
      // Closes the choice of the number. The form itself goes out with 保存.
      await app.tap('确定')
    },
    send: (app) => app.tap('保存'),
    path: '/cs/v2/sip/account/add',
    lookUp: '/cs/v2/sip/account/page',
    shows: says('新增成功'),
    // There is no `replacePath`, so the corrected account is expected at `path` again, where the
    // count goes from one to two.
    correct: (app) => app.top.getByRole('textbox', { name: 'SIP账号' }).fill('89002'),
  },
  "a telephonist's number": {
    async fill(app) {
      await app.open('/pages/workspace/callSetting/tong/bindCallPhone')
      await app.top.getByText('请选择话务员').click()
      await app.top.getByPlaceholder('名称搜索').fill('顾明远')
      await app.tap('搜索')
      await app.top.getByText('13800000005').click()
      await app.top.getByLabel('外呼号码').fill('13800006666')
      await app.top.getByText('请选择外呼渠道').click()
      await app.tap('通呼叫')
    },
    send: (app) => app.tap('提交'),
    path: '/cs/v2/oper/caller/bind',
    shows: says('提交成功'),
    correct: (app) => app.top.getByLabel('外呼号码').fill('13800006667'),
  },
  'the removal of a caller number': {
    async fill(app) {
      // The stored value is itself JSON, hence the quotes inside the quotes. It is written before
      // this second login, which leads straight to the settings page, so that the page finds it on
      // loading. It differs from the number to be removed.
      await app.page.evaluate(() => localStorage.setItem('corvane:voice_syh_caller', '"13900000000"'))
      await app.login(undefined, '/#/pages/workspace/voice/setting/index')
      await expect(app.top.getByText('13800000001', { exact: true })).toBeVisible()
    },
    send: (app) => app.tap('解绑13800000001'),
    answer: '确定',
    path: '/cs/oper/caller/del',
    lookUp: '/cs/oper/caller/get',
    shows: says('解绑成功'),
  },
  'the completion of a return visit': {
    async fill(app) {
      await app.open('/pages/workspace/visitSchedule/index')
      await app.top.locator('.appointment-record').first().getByText('完成', { exact: true }).click()
    },
    send: inDialog('完成'),
    path: '/advice/appoint/deal/result',
    lookUp: '/advice/appoint/page',
    looksFirst: true,
    hasTwin: true,
    shows: says('操作成功'),
    // With `hasTwin`, the first request with this remark is lost before it arrives and the form is
    // sent once more. Only requests that arrive count, so the number goes from one to two.
    correct: (app) => app.top.getByRole('dialog').getByRole('textbox').fill('已补送选票'),
  },
  'a new return visit': {
    async fill(app) {
      const row = (label: string) => app.top.locator('.form-row').filter({ hasText: label })
      // Opens the picker of a row, taps the entry and confirms it, because the next row can be
      // tapped only when the picker is out of the way.
      const choose = async (label: string, entry: string) => {
        await row(label).click()
        await app.top.locator('.multiple-picker__entry').getByText(entry, { exact: true }).click()
        await app.tap('确定')
      }
      await app.open('/pages/workspace/visitSchedule/modules/addNewAppoint')
      await choose('组织名称', '和润物业西湖片区运营中心')
      await choose('活动名称', '翠湖雅集第二次业主大会')
      await row('选民房号').click()
      await app.card('1幢1单元101室').click()
      await app.tap('确定')
      // No time is chosen here: the picker is confirmed with what it shows on opening.
      await row('预约时间').click()
      await app.tap('确认')
      await app.top.getByLabel('预约内容').fill('补送选票')
    },
    send: (app) => app.tap('保存'),
    path: '/advice/appoint/user/add',
    lookUp: '/advice/appoint/code/list',
    shows: says('新增成功'),
    correct: (app) => app.top.getByLabel('预约内容').fill('补送两张选票'),
  },
})
