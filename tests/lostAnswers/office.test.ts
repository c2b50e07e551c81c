/*
 * Describes office work on tickets, ballots, answer sheets, questionnaires, candidates and
 * settings as scenarios for `lostAnswers`. `opens` and `shows` build most `fill` steps and bring
 * the page to the point just before sending. The question that the app asks is answered inside
 * `send`, through `taps` or `answer`, so these scenarios have no `answer` property. `again`
 * repeats the taps with which `fill` began, without opening the address anew.
 */
import { type App, expect } from '../support'
import { lostAnswers, type SentForm } from '../lostAnswers'

const pages = '/pages/workspace'
const tickets = '/poll/elector/join/record/list'
const ballots = '/vote/party/getVoterVoteResult.do'
const signUps = '/wj/candidate/sign/page'

/**
 * Has no `first()`, so the text must match exactly one element: a message shown twice makes the
 * check fail.
 */
const says = (text: string) => (app: App) => expect(app.page.getByText(text)).toBeVisible()
/**
 * Taps the buttons one after another in the given order, because a later button such as 下一步
 * belongs to the step that the earlier one opens. With no buttons it just opens the page.
 */
const opens =
  (address: string, ...buttons: string[]) =>
  async (app: App) => {
    await app.open(`${pages}/${address}`)
    for (const button of buttons) await app.tap(button)
  }

/** Opens a page and waits until the button of the record shows. */
const shows = (address: string, button: string) => async (app: App) => {
  await app.open(`${pages}/${address}`)
  await expect(app.top.getByLabel(button)).toBeVisible()
}

/** Returns true if the phone has a network. Without a network the app asks no question. */
const hasNetwork = async (app: App) => (await app.page.evaluate(() => window.phone.network)) !== 'none'
/**
 * Offline this returns false without a click; a click would wait for a dialog that doesn't come
 * and end in a timeout. `exact` keeps 确定 from matching a longer name that contains it.
 */
const answer = async (app: App, button: string) =>
  (await hasNetwork(app)) && app.top.getByRole('dialog').getByRole('button', { name: button, exact: true }).click()

/**
 * The second name is a reply in a dialog, not another button of the page. It is left out where
 * `fill` has already opened the confirmation, as in `taps('确认')`, and given where the first tap
 * raises the question, as in `taps('删除WA316001', '确定')`.
 */
const taps = (button: string, inAnswer?: string) => async (app: App) => {
  await app.tap(button)
  if (inAnswer) await answer(app, inAnswer)
}

/** Changes the channel of the record to the phone, with a code from the server. */
const byPhone: SentForm['correct'] = async (app) => {
  await app.tap('电话')
  await app.tap('自动生成')
}

/**
 * Unlike `taps`, this treats all names as ordinary buttons and taps them with or without a
 * network. Using `taps` for 新增表决票 and 下一步 would look for 下一步 in a dialog and skip it offline.
 */
const tapsAll =
  (...buttons: string[]) =>
  async (app: App) => {
    for (const button of buttons) await app.tap(button)
  }

/**
 * A locator is evaluated anew at each use, so calling this after a change reads the card as it is
 * then.
 */
const candidate = (app: App) => app.top.locator('.card').filter({ hasText: '沈嘉宁' })

// Two entries have no `lookUp`: the new answer sheet of an open survey and the release of a vote
// code. They name no request in which the stored record could be found.
lostAnswers('office', {
  'a new ticket': {
    fill: opens('vote/result/voteCode/codeList?code=VS1201-C303100006&subjectCode=VS1201', '新增表决票', '下一步'),
    send: taps('提交', '确定'),
    path: '/poll/elector/join/code/bind',
    lookUp: tickets,
    shows: says('提交成功'),
    correct: byPhone,
    again: tapsAll('新增表决票', '下一步'),
  },
  'a ballot from paper': {
    fill: opens('vote/result/voteCode/inputResult?sCode=VS1202&eCode=VS1202-C303100005', '赞同', '下一步'),
    send: taps('提交', '确定'),
    path: '/poll/vote/exec/custom',
    lookUp: tickets,
    shows: says('提交成功'),
    // A click flips the switch, so running this step twice would restore the first state.
    correct: (app) => app.top.getByRole('switch', { name: '以此票为准' }).click(),
  },
  'the deletion of a ticket': {
    fill: opens('vote/result/voteCode/codeList?code=VS1201-C303100006&subjectCode=VS1201', '删除表决票'),
    send: taps('确认'),
    path: '/poll/vote/record/clear',
    lookUp: tickets,
    shows: says('删除成功'),
  },
  'a new answer sheet of a participant': {
    fill: opens('survey/participant/joinRecord?surveyCode=WJ2001&participantCode=WJ2001-C303100006', '新增选票', '下一步'),
    send: taps('提交'),
    path: '/wj/participant/join/code/bind',
    lookUp: '/wj/participant/answer/list',
    shows: says('提交成功'),
    correct: byPhone,
    again: tapsAll('新增选票', '下一步'),
  },
  'a new answer sheet of an open survey': {
    fill: opens('survey/answer/index?surveyCode=WJ2002', '新增问卷', '下一步'),
    send: taps('提交'),
    path: '/wj/participant/join/code/bind',
    shows: says('提交成功'),
    correct: byPhone,
    again: tapsAll('新增问卷', '下一步'),
  },
  "a participant's answer sheet": {
    fill: opens('survey/answer/ticketRecord?surveyCode=WJ2001&participantCode=WJ2001-C303100005&joinType=3', '下一步'),
    send: taps('提交'),
    path: '/wj/answer/custom/submit',
    lookUp: '/wj/participant/answer/list',
    shows: says('提交成功'),
    correct: taps('政府平台'),
  },
  'the deletion of answers': {
    fill: opens('survey/participant/joinRecord?surveyCode=WJ2001&participantCode=WJ2001-C303100006', '删除问卷'),
    send: taps('确认'),
    path: '/wj/participant/answer/clear',
    lookUp: '/wj/participant/answer/list',
    shows: says('删除成功'),
  },
  'an older questionnaire': {
    async fill(app) {
      await opens('wj/write/index?key=WQ2001&id=70002&type=1', '确定')(app)
      await app.top.getByRole('textbox', { name: '投票码', exact: true }).fill('WA10086')
    },
    send: taps('提交'),
    path: '/wj/project/recording',
    lookUp: '/wj/project/result/detail',
    shows: says('录入成功'),
    // Leaves the current step with 取消, changes the answer and returns with 确定, the same button
    // with which `fill` reached this step. `exact` matters for 愿意, because a search by part of the
    // text would also find 不愿意.
    async correct(app) {
      await app.tap('取消')
      await app.top.getByText('愿意', { exact: true }).click()
      await app.tap('确定')
    },
    replacePath: '/wj/partaker/offline/result/add',
  },
  'the deletion of an older questionnaire': {
    fill: shows('wj/result/detail/index?id=80368', '删除WA316001'),
    send: taps('删除WA316001', '确定'),
    path: '/wj/result/invalid',
    lookUp: '/wj/project/result/page',
    shows: says('删除成功'),
  },
  'the publication of an older questionnaire': {
    async fill(app) {
      await app.open(`${pages}/wj/index/index`)
      // The full title picks one card out of the list, and `exact` keeps 发布 from matching longer
      // texts in that card. `shows` repeats the title, so both must change together.
      await app.card('老年助餐点需求摸底（60 岁以上业主及其家属填写，每户一份）').getByText('发布', { exact: true }).click()
    },
    send: taps('确认'),
    path: '/wj/project/status/modify',
    lookUp: '/wj/project/page',
    looksFirst: true,
    shows: (app) => expect(app.card('老年助餐点需求摸底（60 岁以上业主及其家属填写，每户一份）')).toContainText('进行中'),
  },
  'the approval of a batch of SMS': {
    async fill(app) {
      await app.open('/pages/message/sms/confirm/batch/index?adviceCode=SMSJOB1')
      await app.tap('确认发送')
    },
    send: taps('确定'),
    path: '/advice/check/message/sms',
    lookUp: '/advice/check/message/detail',
    looksFirst: true,
    shows: says('发送中'),
  },
  'the decision about a candidate': {
    async fill(app) {
      await app.open(`${pages}/ywh/record?code=CP1001`)
      await candidate(app).getByText('审核', { exact: true }).click()
      await app.top.getByRole('dialog').getByText('正式候选人').click()
    },
    send: taps('确认'),
    path: '/wj/candidate/sign/status/modify',
    lookUp: signUps,
    looksFirst: true,
    // `toHaveText` compares the whole text of the tag, so a tag with further words would fail,
    // unlike with `toContainText`.
    shows: (app) => expect(candidate(app).locator('.state-tag')).toHaveText('正式候选人'),
    // Needs the dialog with the choices to be open, since it doesn't tap 审核 itself.
    correct: (app) => app.top.getByRole('dialog').getByText('预备候选人').click(),
  },
  'the deletion of a candidate': {
    async fill(app) {
      await app.open(`${pages}/ywh/record?code=CP1001`)
      await expect(candidate(app)).toBeVisible()
    },
    // `taps` doesn't fit here: it takes just a name, while 删除 has to be searched in the card of
    // this candidate.
    async send(app) {
      await candidate(app).getByText('删除', { exact: true }).click()
      await answer(app, '删除')
    },
    path: '/wj/candidate/sign/delete',
    lookUp: signUps,
    shows: says('删除成功'),
  },
  'the deletion of a contact person': {
    fill: shows('vote/setting/modules/selectContactPersonPage', '删除欧阳静怡'),
    send: taps('删除欧阳静怡', '确定'),
    path: '/res/manage/contact/del',
    lookUp: '/res/manage/contact/list',
    shows: says('删除成功'),
  },
  'the release of a vote code': {
    fill: opens('vote/result/voteCode/uncaging?id=1001&voteCode=A10086', '确定解绑'),
    send: taps('确认'),
    path: '/votes/party/handleErrData.do',
    shows: says('解绑成功'),
  },
  'the deletion of all ballots of a voter': {
    fill: shows('vote/result/detail/detail?id=1001&voterId=8101&voterInfo=陈慕华', '清空所有投票'),
    send: taps('清空所有投票', '确认'),
    path: '/vote/party/clearVoterVote.do',
    lookUp: ballots,
    shows: says('修改成功'),
  },
  'the voiding of one ballot of a voter': {
    fill: shows('vote/result/detail/detail?id=1001&voterId=8101&voterInfo=陈慕华', '废除A10086'),
    send: taps('废除A10086', '确认'),
    path: '/vote/party/delVoterChoices.do',
    lookUp: ballots,
    shows: says('废除成功'),
  },
  "the protection of a meeting's evidence": {
    fill: shows('vote/setting/index?code=VS1101', '开启保全证据'),
    // The control is a switch and not a button, so it is clicked by its role before the question
    // is answered.
    async send(app) {
      await app.top.getByRole('switch', { name: '开启保全证据' }).click()
      await answer(app, '确定')
    },
    path: '/poll/manage/online/config/modify',
    lookUp: '/poll/manage/subject/config/get',
    shows: says('存证已开启'),
  },
})
