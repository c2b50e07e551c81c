/*
 * Describes end-to-end checks of the app's pages as plain data, which `habits` turns into
 * Playwright tests while the module loads. The `pages` of a group share one test of layout and
 * route, each entry of `loads` gets a test in which the first response hangs, and each entry of
 * `changes` gets one that goes back before the response. For a change, `habits` opens `below`,
 * holds the request to `path`, runs `make`, presses back until the route of `below` returns,
 * releases the response and runs `shows`. So `make` must cause exactly one request to `path`, and
 * `shows` begins on `below`. Names, codes and counts in the expectations must agree with the test
 * data.
 */
import { expect } from './support'
import { habits } from './habits'

const community = '/pages/workspace/manage/community'
const owner = '/pages/workspace/manage/owner'
const vote = '/pages/workspace/vote'
const door = `${vote}/offline`
const result = `${vote}/result`
/** Code of a household that has a ticket of every kind. */
const elector = 'VS1201-C303100020'
const visits = '/pages/workspace/visitSchedule'
const questionnaire = '/pages/workspace/wj'

// Without `loads` and `changes`, a group gets just the page test. That test logs in first and then
// compares routes, so even the login page must stay open for a user who is already logged in.
habits('accounts', {
  pages: [
    '/pages/main/login/login',
    '/pages/main/register/register',
    '/pages/main/register/changePassword',
    '/pages/main/register/bindPhone',
  ],
})

// The query is cut off before routes are compared: `modifyCommunity` and `modifyCommunity?id=3001`
// both have to end at `pages/workspace/manage/community/modifyCommunity`. Listing both covers the
// form with and without an id.
habits('communities', {
  pages: [
    `${community}/index`,
    `${community}/modifyCommunity`,
    `${community}/modifyCommunity?id=3001`,
    `${community}/communityAuditPage`,
    `${community}/auditCommunity?cId=3007`,
    `${community}/shareCommunityPage?cId=3001`,
  ],
  loads: [[`${community}/index`, '/res/community/getListByAgent', '锦绣江南花园三期']],
  changes: {
    'a community that was edited': {
      below: `${community}/index`,
      async make(app) {
        await app.card('运河上院').getByText('修改').click()
        // `fill` replaces the whole old value, so the number on the card afterwards is exactly
        // this one. `shows` looks for the same digits; change both together.
        await app.top.getByLabel('联系电话').fill('0571-12345678')
        await app.tap('保存')
      },
      path: '/vote/res/updateResCommunity.do',
      // The user is back on the list before the save is answered, so the card can show the new
      // number only if the list is updated after the response. The assertion retries until that
      // has happened.
      shows: (app) => expect(app.card('运河上院')).toContainText('0571-12345678'),
    },
  },
})

// The text in `loads` must be absent while the response is held. A label that comes with each row,
// such as 查看详情, works just as well as a name, but a fixed heading of the page would fail.
habits('owners', {
  pages: [`${owner}/index`, `${owner}/applyCheck/index`],
  loads: [[`${owner}/index`, '/crm/dm/cust/list', '查看详情']],
})

// The title of a `loads` test holds the group's name and the request path, but not the page.
// Playwright refuses two equal titles in one file, so a path may occur once per group.
// `/poll/vote/ticket/content/get` can be here and in 'votes at the door' because the group names
// differ.
habits('meetings', {
  pages: [
    `${vote}/index/index`,
    `${vote}/detail/index?code=VS1001`,
    `${vote}/detail/modules/subjectSchedule?subjectCode=VS1001`,
    `${vote}/experience/index?code=S001`,
    `${vote}/experience/noticeDetail?id=3001`,
    `${vote}/experience/confirmCandidate?subjectCode=S001`,
    `${vote}/detail/activity/index?code=VS1106`,
    `${vote}/statistics/unit/index?code=VS1106`,
    `${vote}/statistics/activity/index?id=1106`,
    `${vote}/detail/activity/modules/detail?id=1106`,
    `${vote}/setting/modules/selectContactPersonPage`,
    `${vote}/result/voteCode/uncaging?id=1001&voteCode=A10086|B30522`,
    `${vote}/result/detail/detail?id=1001&voterId=8101&voterInfo=3幢2单元1702室`,
    `${vote}/setting/index?code=VS1001`,
  ],
  loads: [
    [`${vote}/index/index`, '/poll/manage/subject/page', '项目服务'],
    [`${vote}/detail/index?code=VS1001`, '/poll/manage/subject/total/detail', '活动负责人'],
    [`${vote}/experience/index?code=S001`, '/poll/vote/ticket/content/get', '选聘物业服务企业'],
    [`${vote}/setting/index?code=VS1001`, '/poll/manage/subject/config/get', '投票前设置'],
  ],
})

habits('orders and messages', {
  pages: [
    '/pages/user/order/order',
    '/pages/main/tabbar/order/order',
    '/pages/main/tabbar/message/index',
    '/pages/main/tabbar/user/user',
    '/pages/main/tabbar/workspace/index',
  ],
  loads: [['/pages/user/order/order', '/order/user/apply/order/list', '取消订单']],
})

habits('return visits', {
  pages: [`${visits}/index`, `${visits}/modules/addNewAppoint`, `${visits}/modules/selectElectorPage?code=VS1201`],
  loads: [
    [`${visits}/index`, '/advice/appoint/page', '上门回访'],
    [`${visits}/modules/selectElectorPage?code=VS1201`, '/poll/visit/house/page', '1幢1单元101室'],
  ],
  changes: {
    'a visit that is done': {
      below: '/pages/main/tabbar/index/index',
      // The visit is handled on a page opened above the start page. Going back therefore ends at
      // the start page, whose own count `shows` reads.
      async make(app) {
        await app.open(`${visits}/index?type=1`)
        // `exact` keeps out longer texts that merely contain 完成, and `first()` takes the topmost
        // visit, since several may offer the same action.
        await app.top.getByText('完成', { exact: true }).first().click()
        // The button that confirms has the same word as the one in the list, so the search is
        // limited to the dialog.
        await app.top.getByRole('dialog').getByRole('button', { name: '完成' }).click()
      },
      path: '/advice/appoint/deal/result',
      // The count is part of the text. If the test data get another open visit, or `make` handles
      // more than one, this number has to change too.
      shows: (app) => expect(app.top.getByText('预约回访(2)')).toBeVisible(),
    },
  },
})

habits('visits at the door', {
  pages: [
    `${door}/index?code=VS1201`,
    `${door}/owner/update`,
    `${door}/visit/record?electorCode=VS1201-C303100013&subjectCode=VS1201&can=true`,
    '/pages/workspace/good/settings/modules/serviceResultVisitRecord?code=VS1201&opCode=OP1001',
  ],
  loads: [
    [`${door}/visit/record?electorCode=VS1201-C303100013&subjectCode=VS1201`, '/poll/elector/visit/record', '上门拜访-没找到业主'],
    [`${door}/index?code=VS1201`, '/poll/visit/house/page', '1幢1单元101室'],
  ],
  changes: {
    'a recorded visit': {
      below: `${door}/index?code=VS1201`,
      async make(app) {
        // Every house card may have a button with this name, so the card is picked by its house
        // first. `hasText` also matches parts of a text: a card for 11幢1单元102室 would match as
        // well, and Playwright refuses to click when two elements fit.
        await app.top.locator('.card').filter({ hasText: '1幢1单元102室' }).getByRole('button', { name: '拜访记录' }).click()
        await app.tap('更新拜访记录')
        await app.tap('非自住')
        await app.tap('确定更新')
      },
      path: '/poll/visit/goHouse/save',
      // 非自住 is the outcome tapped in `make`. The card must not show it before the change, or the
      // check would pass without an update.
      shows: (app) => expect(app.top.locator('.card').filter({ hasText: '1幢1单元102室' })).toContainText('非自住'),
    },
  },
})

// Routes are compared letter by letter, so `signaure` has to be spelled here as the app spells it.
habits('votes at the door', {
  pages: [
    `${door}/vote/vote?subjectCode=VS1201&title=赵梓萱`,
    `${door}/vote/confirmVote?subjectCode=VS1201`,
    `${door}/vote/signaure?subjectCode=VS1201`,
    `${door}/vote/voteSuccess?subjectCode=VS1201`,
  ],
  loads: [[`${door}/vote/vote?subjectCode=VS1201`, '/poll/vote/ticket/content/get', '下一步']],
  changes: {
    'a vote': {
      below: `${door}/index?code=VS1201`,
      async make(app) {
        await app.top.locator('.card').filter({ hasText: '1幢1单元102室' }).getByRole('button', { name: '拜访记录' }).click()
        // The taps run strictly one after another, because each button belongs to the step that
        // the tap before it opens. The flow may end several pages above the house list; the runner
        // presses back as often as needed.
        for (const button of ['更新拜访记录', '去投票', '下一步', '确定提交']) await app.tap(button)
      },
      path: '/poll/vote/exec/offline',
      shows: (app) => expect(app.top.locator('.card').filter({ hasText: '1幢1单元102室' })).toContainText('已领已投'),
    },
  },
})

/**
 * Lies inside the folder of `questionnaire` but repeats its path in full, so a move of that folder
 * means changing both constants.
 */
const questionnaireDoor = '/pages/workspace/wj/offline'
habits('questionnaires at the door', {
  pages: [`${questionnaireDoor}/index?code=WQ2001`, `${questionnaireDoor}/owner/update?key=WQ2001`],
  loads: [[`${questionnaireDoor}/index?code=WQ2001`, '/wj/offline/partaker/house/page', '1幢1单元101室']],
  changes: {
    'a visit for a questionnaire': {
      below: `${questionnaireDoor}/index?code=WQ2001`,
      async make(app) {
        await app.top.locator('.card').filter({ hasText: '1幢1单元102室' }).getByRole('button', { name: '拜访记录' }).click()
        // The order matters: the form is opened, the outcome is chosen, and only then is it sent.
        // `shows` expects the chosen outcome on the card of the same house.
        for (const button of ['更新拜访记录', '非自住', '提交']) await app.tap(button)
      },
      path: '/wj/offline/visit/add',
      shows: (app) => expect(app.top.locator('.card').filter({ hasText: '1幢1单元102室' })).toContainText('非自住'),
    },
  },
})

// The code of an elector begins with the code of its subject: `VS1201-C303100020` belongs to
// `VS1201`. Addresses that carry both must keep them in step.
habits('vote records', {
  pages: [
    `${result}/index?code=VS1201`,
    `${result}/voteCode/codeList?code=${elector}&subjectCode=VS1201`,
    `${result}/voteCode/inputResult?sCode=VS1201&eCode=${elector}`,
    `${result}/voteCode/inputSuccess`,
  ],
  loads: [
    [`${result}/index?code=VS1201`, '/poll/vote/record/page', '1幢1单元101室'],
    [`${result}/voteCode/codeList?code=${elector}&subjectCode=VS1201`, '/poll/elector/join/record/list', 'K10341'],
  ],
  changes: {
    'a ticket that was deleted': {
      below: `${result}/index?code=VS1201`,
      async make(app) {
        // Opens the first household of the list. `shows` looks at the first card again, so the
        // test relies on K10317 belonging to that household and on the order of the list staying
        // the same.
        await app.top.getByText('表决票录入/查看').first().click()
        await app.top.locator('.card').filter({ hasText: 'K10317' }).getByText('删除表决票').click()
        await app.tap('确认')
      },
      path: '/poll/vote/record/clear',
      // A negative check would also pass if the ticket had never been on this card. It has meaning
      // because `make` has found K10317 in this household before deleting it.
      shows: (app) => expect(app.top.locator('.card').first()).not.toContainText('K10317'),
    },
    'a ticket that was added': {
      below: `${result}/index?code=VS1201`,
      async make(app) {
        // `nth` counts from 0, so this is the second household, and `shows` reads the second card
        // to match.
        await app.top.getByText('表决票录入/查看').nth(1).click()
        // 已投票 is not tapped here, so the ticket is added without a vote and goes out through the
        // `bind` request. The card must then say that the household takes part but hasn't voted.
        for (const button of ['新增表决票', '下一步', '提交', '确定']) await app.tap(button)
      },
      path: '/poll/elector/join/code/bind',
      shows: (app) => expect(app.top.locator('.card').nth(1)).toContainText('已参会未表决'),
    },
    'a ballot that was entered': {
      below: `${result}/index?code=VS1202`,
      async make(app) {
        await app.top.getByText('表决票录入/查看').first().click()
        // With 已投票 the flow gets an extra step for the choice, which is why 下一步 occurs twice: once
        // before 赞同 and once after it. The request is then `/poll/vote/exec/custom` instead of the
        // one that only binds a ticket.
        for (const button of ['新增表决票', '已投票', '下一步', '赞同', '下一步', '提交', '确定']) await app.tap(button)
      },
      path: '/poll/vote/exec/custom',
      // 、 separates the items of a Chinese list, so the check needs no number of the new ticket.
      // It proves something only while the first card has no such mark before the change.
      shows: (app) => expect(app.top.locator('.card').first()).toContainText('、'),
    },
  },
})

// The addresses are written out because `survey` is declared further down. `habits` is called at
// once, so using the constant here would throw a ReferenceError.
habits('survey settings', {
  pages: [
    '/pages/workspace/survey/setting/index?surveyCode=WJ2001',
    '/pages/workspace/survey/answer/ticketRecord?surveyCode=WJ2001&participantCode=P1',
  ],
  loads: [['/pages/workspace/survey/setting/index?surveyCode=WJ2001', '/wj/survey/config/get', '展示在小程序']],
})

const survey = '/pages/workspace/survey'
/**
 * Query without its question mark, which each address adds itself. The participant code is the
 * survey code, a hyphen and the customer code.
 */
const household = 'surveyCode=WJ2001&participantCode=WJ2001-C303100004'

habits('survey answers', {
  pages: [
    `${survey}/answer/index?surveyCode=WJ2001`,
    `${survey}/answer/index?surveyCode=WJ2002`,
    `${survey}/participant/joinRecord?${household}`,
    `${survey}/participant/visit?${household}`,
  ],
  loads: [
    [`${survey}/answer/index?surveyCode=WJ2001`, '/wj/answer/page', '1幢1单元101室'],
    [`${survey}/participant/visit?${household}`, '/wj/survey/participant/visit/list', '拜访房号'],
  ],
  changes: {
    'an answer that was deleted': {
      below: `${survey}/answer/index?surveyCode=WJ2001`,
      async make(app) {
        await app.top.getByText('问卷录入/查看').first().click()
        // The card is chosen by the number of the answer, as a household can have several, each
        // with its own delete action. `shows` expects the same number to be gone from the first
        // household.
        await app.top.locator('.card').filter({ hasText: 'Q44007' }).getByText('删除问卷').click()
        await app.tap('确认')
      },
      path: '/wj/participant/answer/clear',
      shows: (app) => expect(app.top.locator('.card').first()).not.toContainText('Q44007'),
    },
  },
})

const surveyDoor = `${survey}/server/offline`

habits('survey answers at the door', {
  pages: [
    `${surveyDoor}/visit/answer?${household}`,
    `${surveyDoor}/visit/confirm?${household}`,
    `${surveyDoor}/visit/surveySuccess?${household}`,
  ],
  loads: [[`${surveyDoor}/visit/answer?${household}`, '/wj/answer/ticket/get', '下一步']],
  changes: {
    'answers of a house': {
      below: `${surveyDoor}/participant/detail?code=WJ2001&participantCode=WJ2001-C303100014&custCode=C303100014`,
      // The answer page is opened directly, above the detail page. Both addresses must name the
      // same participant, here `WJ2001-C303100014`, or the detail page would have no change to
      // show.
      async make(app) {
        await app.open(`${surveyDoor}/visit/answer?surveyCode=WJ2001&participantCode=WJ2001-C303100014`)
        // No answer is picked, so the form must be ready to submit as it loads for this household.
        for (const button of ['下一步', '确定提交']) await app.tap(button)
      },
      path: '/wj/answer/offline/submit',
      shows: (app) => expect(app.top.locator('.house-facts')).toContainText('已填写'),
    },
  },
})

habits('survey visits at the door', {
  pages: [`${surveyDoor}/visit/index?code=WJ2001&participantCode=WJ2001-C303100014`, `${surveyDoor}/participant/modify?key=WJ2001`],
  changes: {
    'a visit to a household': {
      below: `${surveyDoor}/participant/detail?code=WJ2001&participantCode=WJ2001-C303100014&custCode=C303100014`,
      async make(app) {
        // The last button reads 确认更新, while the one for votes at the door reads 确定更新.
        for (const button of ['更新拜访记录', '非自住', '确认更新']) await app.tap(button)
      },
      path: '/wj/survey/offline/visit/add',
      // `toBeVisible` fails if several elements match, so the history may not contain such an
      // entry before the test.
      shows: (app) => expect(app.top.getByText('上门拜访-非自住')).toBeVisible(),
    },
    'an owner whose data are wrong': {
      below: `${surveyDoor}/participant/detail?code=WJ2001&participantCode=WJ2001-C303100014&custCode=C303100014`,
      async make(app) {
        // The runner doesn't wait for loading between opening `below` and calling `make`. Without
        // this line, the tap on 业主变更 could come before the household is shown.
        await expect(app.top.locator('.house-facts')).toContainText('1幢')
        await app.tap('业主变更')
        // Labels match by parts of their text unless `exact` is set, so another label that
        // contains 手机号码 would make the field ambiguous.
        await app.top.getByLabel('手机号码', { exact: true }).fill('13800007709')
        await app.tap('提交')
      },
      path: '/wj/participant/modify',
      shows: (app) => expect(app.top.getByText('上门拜访-业主信息变更')).toBeVisible(),
    },
  },
})

habits('canvassing for surveys', {
  pages: [
    `${surveyDoor}/index?code=WJ2001`,
    `${surveyDoor}/participant/detail?code=WJ2001&participantCode=WJ2001-C303100004&custCode=C303100004`,
  ],
  loads: [
    [`${surveyDoor}/index?code=WJ2001`, '/wj/participant/offline/house/page', '1幢1单元101室'],
    [
      `${surveyDoor}/participant/detail?code=WJ2001&participantCode=WJ2001-C303100004&custCode=C303100004`,
      '/wj/participant/house/info',
      '参与者姓名',
    ],
  ],
})

// The prefix is added to `pages` only; addresses in `loads` must be complete. For example,
// `tong/bindCallPhone` becomes `/pages/workspace/callSetting/tong/bindCallPhone`.
habits('outbound calls', {
  pages: [
    'callSettingPage',
    'more/subjectCallTimeSetting',
    'pim/sipAccountPage',
    'pim/modules/editSipAccount?type=add',
    'tong/bindCallPhone',
  ].map((page) => `/pages/workspace/callSetting/${page}`),
  loads: [['/pages/workspace/callSetting/pim/sipAccountPage', '/cs/v2/sip/account/page', '86001']],
})

// 确定修改 has to be absent until the settings have arrived, so the form can't be saved while it is
// still empty.
habits('questionnaires', {
  pages: [
    `${questionnaire}/index/index`,
    `${questionnaire}/detail/index?key=WQ2001`,
    `${questionnaire}/result/index?key=WQ2002`,
    `${questionnaire}/result/detail/index?pId=70001`,
    `${questionnaire}/partaker/index?key=WQ2001`,
    `${questionnaire}/write/index?key=WQ2002&type=2`,
  ],
  loads: [
    [`${questionnaire}/index/index`, '/wj/project/page', '项目服务'],
    [`${questionnaire}/detail/index?key=WQ2001`, '/wj/project/setting/get', '确定修改'],
    [`${questionnaire}/result/index?key=WQ2002`, '/wj/project/result/page', '详情'],
    [`${questionnaire}/partaker/index?key=WQ2001`, '/wj/partaker/page', '1幢1单元101室'],
    [`${questionnaire}/write/index?key=WQ2002&type=2`, '/wj/project/item/list', '怎么称呼您'],
  ],
  changes: {
    'a questionnaire that was entered': {
      below: `${questionnaire}/partaker/index?key=WQ2001`,
      async make(app) {
        await app.top.locator('.card').filter({ hasText: '1幢1单元102室' }).getByText('录入').click()
        await app.tap('确定')
        // This code is what `shows` looks for on the partaker list, so both places have to use the
        // same value, and the list must not show it beforehand.
        await app.top.getByRole('textbox', { name: '投票码', exact: true }).fill('WA10086')
        await app.tap('提交')
      },
      path: '/wj/project/recording',
      shows: (app) => expect(app.top.getByText('WA10086')).toBeVisible(),
    },
  },
})

const inspection = '/pages/workspace/eval'

habits('inspections point by point', {
  pages: [
    `${inspection}/index?code=XC3001`,
    `${inspection}/selectAddress?itemId=1`,
    `${inspection}/addPublicItem?assignCode=XC3001&communityId=3001&editMode=false`,
    `${inspection}/resultEdit?assignCode=XC3001&pointCode=LC03011&assignDataCode=XF0102&itemId=1`,
    `${inspection}/sign/sign?code=KH3001`,
    `${inspection}/pat/lift/liftSummaryPage?key=XC3001&code=FW030201`,
    `${inspection}/pat/multiple/multipleSummaryPage?key=XC3002&code=XC3002-QY02`,
  ],
  loads: [
    [`${inspection}/index?code=XC3001`, '/eval/assign/info', '流程查验'],
    [`${inspection}/pat/multiple/multipleSummaryPage?key=XC3002&code=XC3002-QY02`, '/eval/assign/gathercontent/detail', '两处井盖松动'],
    [`${inspection}/sign/sign?code=KH3001`, '/sec/eval/worker/attendance/record', '已打卡'],
  ],
  changes: {
    'a result at a floor': {
      below: '/pages/main/tabbar/index/index',
      async make(app) {
        await app.open(`${inspection}/index?code=XC3001`)
        await app.top.getByText('流程查验').click()
        // Searches the whole browser page instead of `app.top`, unlike the steps around it.
        await app.page.getByText('楼层查验', { exact: true }).click()
        // Goes from the area down to the floor. The order can't change, as each choice leads to
        // the next level.
        for (const place of ['南苑组团', '3幢', '1单元', '1层']) await app.tap(place)
        await app.top.getByText('末端试水装置').click()
        await app.tap('不合格')
      },
      path: '/eval/app/assign/layer/enter',
      shows: async (app) => {
        // The start page is on top after going back, so the list of subjects is opened here. As
        // this happens after the release, it shows whether the result was stored, with the
        // progress counted from the new state.
        await app.open(`${inspection}/subjectList?code=XC3001`)
        await expect(app.top.getByText('(4/7)')).toBeVisible()
      },
    },
  },
})

const candidates = '/pages/workspace/ywh'

habits('candidates', {
  pages: [`${candidates}/index`, `${candidates}/record?code=CP1001`, `${candidates}/detail?code=CP1001-0`],
  loads: [
    [`${candidates}/index`, '/wj/app/candidate/project/page', '报名记录'],
    [`${candidates}/record?code=CP1001`, '/wj/candidate/sign/page', '沈嘉宁'],
    [`${candidates}/detail?code=CP1001-0`, '/wj/candidate/sign/detail', '上传信息'],
  ],
  changes: {
    'a sign-up that was deleted': {
      below: `${candidates}/index`,
      async make(app) {
        await app.top.getByText('报名记录', { exact: true }).first().click()
        // Two actions share this word: the one in the list opens a dialog, and the one in the
        // dialog deletes. The first click must be followed by the second, or no request is sent.
        await app.top.getByText('删除', { exact: true }).first().click()
        await app.top.getByRole('dialog').getByText('删除', { exact: true }).click()
      },
      path: '/wj/candidate/sign/delete',
      // The project list has to count again after one sign-up is gone. The colon is the full-width
      // one, and the number depends on the test data.
      shows: (app) => expect(app.top.getByText('已报名：23人')).toBeVisible(),
    },
  },
})

const userCentre = '/pages/user'
habits('identity and roles', {
  pages: [
    `${userCentre}/account/account`,
    `${userCentre}/organize/operator`,
    `${userCentre}/organize/change?opId=1001`,
    `${userCentre}/permission/roleList`,
    `${userCentre}/permission/roleAppList?code=CR1002`,
    `${userCentre}/settle/index`,
    `${userCentre}/settle/platformDesc?type=tolva`,
    `${userCentre}/settle/settlePage?type=tolva`,
    `${userCentre}/settle/successTips`,
  ],
  loads: [
    [`${userCentre}/organize/change?opId=1001`, '/sec/organize/page/list', '安居第三方评估监理'],
    [`${userCentre}/permission/roleAppList?code=CR1002`, '/sec/ma/role/custom/content/list', '业主自治'],
  ],
  changes: {
    'another account': {
      below: '/pages/main/tabbar/index/index',
      async make(app) {
        await app.open(`${userCentre}/account/account`)
        // The number is shown masked. A string is matched literally, so the asterisks need no
        // escaping, as they would in a regular expression.
        await app.top.getByText('138****0010').click()
      },
      path: '/sec/ma/user/change',
      // Switching the account must also change the start page below, which was opened for the
      // previous account.
      shows: (app) => expect(app.top.getByText('邻里&乐业社区服务站（#3）')).toBeVisible(),
    },
    'the apps of a role': {
      below: `${userCentre}/permission/roleList`,
      async make(app) {
        await app.card('实习生').getByText('关联应用').click()
        // `exact` keeps out other apps whose names contain this one. The tap has to select the
        // app, so the role must start without it.
        await app.top.getByText('小区管理', { exact: true }).click()
        await app.tap('保存')
      },
      path: '/sec/ma/role/custom/content/save',
      async shows(app) {
        // Until the list has loaded again, the role counts as a role without apps, and can't get users.
        await app.allLoaded()
        await app.card('实习生').getByText('关联员工').click()
        // The open dialog is the proof: it appears only if the role now counts as one with apps.
        await expect(app.top.getByRole('dialog').getByText('选择员工')).toBeVisible()
      },
    },
  },
})
