/*
 * Describes how forms for fees, costs, points, payouts and service orders are filled in, sent and
 * recognised as done, and hands these descriptions to `lostAnswers` as tables. A scenario joins
 * steps on the page (`fill`, `send`, `shows`, sometimes `correct`) with the request paths that
 * belong to them. The small helpers return functions that take the `App`, so building a table runs
 * no step. `fill` stops just before the action that submits, which belongs in `send`; moving that
 * action into `fill` would send the form too early. Scenarios with the same first steps share a
 * helper such as `declare` or `decide`.
 */
import { addPhotos } from '../choosePhotos'
import { chooseVouchers, receipts } from '../chooseVouchers'
import { lostAnswers } from '../lostAnswers'
import { type App, expect } from '../support'

const good = '/pages/workspace/good'
/**
 * The address ends in an open `uCode=`. The scenario for one person appends `OP1001`; the one for
 * several people uses the address as it stands and picks the people on the page.
 */
const feeForm = `${good}/balance/parttimeFee/addFee?code=VS1201&type=offline&gCode=GO2001&uCode=`
const payouts = '/ams/trade/flow/sideline'
const costs = '/settle/server/expand/amount'

/**
 * Searches the whole page, not just `app.top`, and accepts a text that merely contains the given
 * one. `first()` is needed because Playwright's visibility check fails with an error when a
 * locator matches several elements.
 */
const says = (text: string | RegExp) => (app: App) => expect(app.page.getByText(text).first()).toBeVisible()
const tap = (name: string) => (app: App) => app.tap(name)
/**
 * A ready-made `fill` for pages where nothing has to be entered. Waiting for the button means that
 * the step doesn't end on a page that is still loading, and `exact` stops a button with a longer
 * name from satisfying the wait.
 */
const open = (address: string, button: string) => async (app: App) => {
  await app.open(address)
  await expect(app.top.getByRole('button', { name: button, exact: true })).toBeVisible()
}
/**
 * `fill` replaces the old value instead of appending to it, so the same helper serves the first
 * entry and the correction: a field with 88.80 becomes 80.80.
 */
const type = (label: string, text: string) => (app: App) => app.top.getByLabel(label, { exact: true }).fill(text)

/**
 * Confirms the day that the picker offers without choosing another one, so no scenario depends on
 * a particular date. The row is found by a part of its name, which still works when the button
 * also shows a value.
 */
async function chooseDay(app: App, row: string) {
  await app.top.getByRole('button', { name: row }).click()
  await app.tap('确认')
}

/**
 * Fills the part that a cost and a claim have in common. `action` is the name of the upload
 * button, which differs between the two forms: 上传凭证 and 上传附件.
 */
async function declare(app: App, action: string) {
  await chooseDay(app, '费用日期')
  await type('费用金额', '88.80')(app)
  await type('费用说明', '横幅加急制作')(app)
  await chooseVouchers(app, action, '从相册选择', receipts(1))
  // The form must not be sent before the voucher is attached. The count matches the argument of
  // `receipts(1)` above, so change both together.
  await expect(app.top.getByAltText('照片')).toHaveCount(1)
}

// The cost and the claim post to the same `apply` path but are looked up in different lists,
// `page` and `apply/page`. Both correct the amount and name the `cancel` request as
// `withdrawPath`.
lostAnswers('fees and costs', {
  'a fee for one person': {
    async fill(app) {
      await app.open(`${feeForm}OP1001`)
      // The scenario never types the points: the page supplies 286.5 itself. This check retries
      // until the value is there, so the form isn't sent while the field is still empty.
      await expect(app.top.getByLabel('服务积分')).toHaveValue('286.5')
      await chooseDay(app, '服务日期')
    },
    send: tap('提交'),
    answer: '确定',
    path: '/settle/server/amount/paying',
    lookUp: '/settle/server/amount/overview',
    shows: says('添加成功'),
  },
  'a fee for several people': {
    // With nobody given in the address, two people are picked from the list. Days and points are
    // typed here, because this scenario doesn't rely on values that the page fills in.
    async fill(app) {
      await app.open(feeForm)
      await app.top.getByText('请选择服务人员').click()
      await app.top.getByRole('button', { name: /阿依古丽/ }).click()
      await app.top.getByRole('button', { name: /戴云舒/ }).click()
      await app.tap('完成')
      await chooseDay(app, '服务日期')
      await type('服务天数', '1')(app)
      await type('服务积分', '12.50')(app)
    },
    send: tap('提交'),
    answer: '确定',
    path: '/settle/server/amount/paying',
    lookUp: '/settle/server/amount/overview',
    shows: says('添加成功'),
  },
  'the refund of a fee': {
    async fill(app) {
      await app.open(`${good}/balance/parttimeFee/refundPage?code=VS1201&type=offline&userCode=OP1001`)
      // `nth` counts from zero, so this presses the second entry. `shows` expects a refund of
      // 12.50 points, so another entry may need another amount there.
      await app.top.locator('[aria-pressed]').nth(1).click()
    },
    send: tap('提交'),
    path: '/settle/server/amount/refund',
    lookUp: '/settle/server/amount/page',
    shows: says('本次共退款 12.50 积分'),
  },
  'a cost of an order': {
    async fill(app) {
      await app.open(`${good}/balance/otherFee/addOtherFee?code=VS1201`)
      await declare(app, '上传凭证')
    },
    send: tap('提交'),
    path: `${costs}/apply`,
    lookUp: `${costs}/page`,
    shows: says('提交成功'),
    correct: type('费用金额', '80.80'),
    withdrawPath: `${costs}/cancel`,
  },
  'a claim': {
    async fill(app) {
      await app.open('/pages/workspace/reimbursement/apply/index?category=1001')
      await app.top.getByText('活动名称', { exact: true }).click()
      await app.top.locator('.card').filter({ hasText: '小区停车需求调查' }).click()
      await app.tap('确定')
      await declare(app, '上传附件')
    },
    send: tap('提交'),
    path: `${costs}/apply`,
    lookUp: `${costs}/apply/page`,
    shows: says('提交成功'),
    correct: type('费用金额', '80.80'),
    withdrawPath: `${costs}/cancel`,
  },
  'the withdrawal of a claim': {
    async fill(app) {
      await app.open('/pages/workspace/reimbursement/detail/index?applyCode=EX1501')
      await app.tap('撤回')
      await type('撤回备注', '重复申请')(app)
    },
    // The button in the dialog has the same name as the one tapped in `fill`, so the search is
    // limited to the dialog.
    send: (app) => app.top.getByRole('dialog').getByRole('button', { name: '撤回' }).click(),
    path: `${costs}/cancel`,
    lookUp: `${costs}/apply/query`,
    shows: says('撤回成功'),
  },
})

// The payee account is corrected through `replacePath`, an update of the stored account, whereas
// the costs above are withdrawn through a cancel request.
lostAnswers('points', {
  'an exchange': {
    fill: open('/pages/user/points/pointsPayout?amount=12860', '兑换'),
    send: tap('兑换'),
    path: '/ams/integral/order/service/writeOff/apply',
    lookUp: '/ams/trade/flow/user/page',
    shows: says('申请成功'),
  },
  'a payee account': {
    async fill(app) {
      await app.open('/pages/order/account/create')
      await type('收款账户', 'shen@example.com')(app)
      await type('联系人姓名', '沈嘉宁')(app)
      await type('联系人电话', '13800000001')(app)
    },
    send: tap('保存'),
    path: '/ams/account/card/create',
    lookUp: '/ams/account/card/list',
    shows: says('保存成功'),
    correct: type('联系人姓名', '沈宁'),
    replacePath: '/ams/account/card/update',
  },
  'the refusal of a payout': {
    fill: open('/pages/user/amountAudit/applyAuditPage?type=audit&payNo=PO7002', '驳回申请'),
    send: tap('驳回申请'),
    answer: '驳回',
    path: `${payouts}/check`,
    lookUp: `${payouts}/detail`,
    shows: says('操作成功'),
  },
  'the approval of a batch of payouts': {
    async fill(app) {
      await app.open('/pages/user/amountAudit/amountApplyList')
      // Index 0 is left out: the second and third checkboxes of the page are ticked, which makes a
      // batch of two payouts.
      await app.top.getByRole('checkbox').nth(1).click()
      await app.top.getByRole('checkbox').nth(2).click()
      await app.tap('批量审核')
      await app.tap('我已打款')
    },
    send: (app) => app.top.getByRole('dialog').getByRole('button', { name: '确认' }).click(),
    path: `${payouts}/batch/check`,
    lookUp: `${payouts}/detail`,
    shows: says('操作成功'),
  },
})

/**
 * Agreeing takes two steps. The button in the footer leads to the confirmation, and 确认同意 in `send`
 * submits the decision, so this helper can serve as `fill`. The footer limits the search to the
 * page's own button.
 */
const decide = (page: string) => async (app: App) => {
  await app.open(`/pages/workspace/finanical/${page}`)
  await app.top.locator('.app-page__footer').getByRole('button', { name: '同意' }).click()
}

lostAnswers('decisions about money', {
  'a change of the budget': {
    fill: decide('budget/detail?code=YS1001&communityId=3001'),
    send: tap('确认同意'),
    path: '/ams/budget/adjustment/apply/approval',
    lookUp: '/ams/budget/adjustment/apply/detail',
    looksFirst: true,
    shows: says('操作成功'),
  },
  'a spending': {
    fill: decide('outcomeApply/detail?code=ZC1001&communityId=3001'),
    send: tap('确认同意'),
    path: '/ams/finance/spending/approve',
    lookUp: '/ams/finance/spending/approve/query',
    looksFirst: true,
    shows: says('操作成功'),
  },
  "the confirmation of a partner's pay": {
    fill: open('/pages/user/projectSettle/confirm?title=第二期&partnerCode=QR1001', '确认无误并提交'),
    send: tap('确认无误并提交'),
    answer: '确定',
    path: '/settle/project/settle/order/detail/confirm',
    lookUp: '/settle/project/settle/order/partner/detail',
    shows: says('已确认'),
  },
})

const people = '/order/service/work/user/list'
/**
 * Holds what two scenarios share. They spread it first and then add their own `correct`, so a
 * property written after the spread would replace the shared one.
 */
const application = {
  phone: '13800000002',
  fill: open(`${good}/detail/apply?code=GO2001&type=&defaultSelect=3`, '提交审核'),
  send: tap('提交审核'),
  path: '/order/service/order/apply',
  lookUp: '/order/good/service/channel/detail',
  shows: says('申请成功'),
}

lostAnswers('service orders', {
  'an application to serve': {
    ...application,
    correct: (app) => app.top.getByRole('checkbox', { name: '线下服务' }).click(),
  },
  'an application to serve, moved to another service': {
    ...application,
    // Moves the tick from one service to another: the first round clicks a ticked box, the second
    // an unticked one. The boxes are searched again after the first click, so the box just cleared
    // counts as unticked too. The tick therefore moves only if another unticked box stands before
    // it: with three boxes and the third ticked, the third is cleared and the first is ticked.
    async correct(app) {
      for (const [ticked] of [[true], [false]]) await app.top.getByRole('checkbox', { checked: ticked }).first().click()
    },
    withdrawPath: '/order/service/order/cancel',
  },
  'the refusal of an application to serve': {
    async fill(app) {
      await app.open(`${good}/users/new/index?goodsCode=GO2001&type=1000`)
      await app.top.getByRole('tab', { name: '申请记录' }).click()
      await expect(app.top.locator('.card').filter({ hasText: '白露' })).toBeVisible()
    },
    async send(app) {
      await app.top.locator('.card').filter({ hasText: '白露' }).getByRole('button', { name: '审核' }).click()
      await app.tap('全部驳回')
      // The reply 驳回 belongs to the question that follows. Waiting until this dialog has gone
      // keeps the two dialogs from being mixed up.
      await expect(app.top.getByRole('dialog', { name: '服务审核' })).toHaveCount(0)
    },
    answer: '驳回',
    path: '/order/service/order/check',
    lookUp: '/order/service/apply/user/list',
    looksFirst: true,
    // Checks the state on the applicant's card instead of a passing message, so it passes once the
    // page displays the new state.
    shows: (app) => expect(app.top.locator('.card').filter({ hasText: '白露' })).toContainText('已驳回'),
  },
  'an assignment of work': {
    async fill(app) {
      await app.open(`${good}/users/new/dispatch?code=GO2001&type=1000`)
      await app.tap('陆承泽')
      await app.tap('电话监票')
    },
    send: tap('提交'),
    path: '/order/service/order/allot',
    lookUp: people,
    shows: says('派单成功'),
  },
  'a record of a banner': {
    async fill(app) {
      await app.open(`${good}/service/notice/create?goodsCode=GO2001&communityId=3031`)
      await app.tap('东区')
      await addPhotos(app, 'banner.svg')
    },
    send: tap('提交'),
    path: '/order/user/service/execute/create',
    lookUp: '/order/user/service/execute/list',
    shows: says('添加成功'),
    correct: tap('西区'),
    replacePath: '/order/user/service/execute/update',
  },
  'the deletion of a record': {
    async fill(app) {
      await app.open(`${good}/service/notice/index?goodsCode=GO2001&communityId=3031`)
      await expect(app.card('西门')).toBeVisible()
    },
    // Deletes by a long press, which a normal click can't imitate, so raw touch events go through
    // a DevTools session; Playwright offers these sessions in Chromium only. `boundingBox` returns
    // null for an element that isn't visible, so the `!` relies on the wait in `fill`. The finger
    // lands 20 pixels inside the card: a card at (16, 200) is touched at (36, 220).
    async send(app) {
      const { x, y } = (await app.card('西门').boundingBox())!
      const phone = await app.page.context().newCDPSession(app.page)
      await phone.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 20, y: y + 20 }] })
      // Without a network the app shows a notice instead of the question, so waiting for the
      // dialog would run into the timeout.
      const isOffline = await app.page.evaluate(() => window.phone.network === 'none')
      await expect(isOffline ? app.page.getByRole('status').getByText('网络连接不可用！') : app.top.getByRole('dialog')).toBeVisible()
      // The finger is lifted after the app has reacted, because an earlier release could end the
      // press before it counts as long. A `touchEnd` event must carry an empty list of points.
      await phone.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    },
    answer: '删除',
    path: '/order/user/service/execute/delete',
    lookUp: '/order/user/service/execute/list',
    shows: (app) => expect(app.card('西门')).toHaveCount(0),
  },
  'the acceptance of a service': {
    async fill(app) {
      await app.open('/pages/user/order/detailNew?applyCode=A1001002&status=2')
      await expect(app.top.getByRole('heading', { level: 2 }).first()).toBeVisible()
    },
    send: tap('接受'),
    answer: '确定',
    path: '/order/service/order/confirm',
    lookUp: '/order/user/apply/order/list',
    looksFirst: true,
    // Success means that the button has gone, since an accepted service can't be accepted again.
    shows: (app) => expect(app.top.getByRole('button', { name: '接受' })).toHaveCount(0),
  },
  'the cancellation of an order': {
    fill: (app) => app.open('/pages/user/order/modules/cancelOrder?code=O1001001'),
    send: tap('立即取消'),
    path: '/order/user/order/cancel',
    lookUp: '/order/user/apply/order/list',
    shows: says('已取消'),
  },
  'an application for a task': {
    async fill(app) {
      await app.open('/pages/order/goods/apply?code=G10002')
      await expect(app.top.getByText('到场时间')).toBeVisible()
    },
    send: tap('立即申请'),
    path: '/order/user/order/apply',
    lookUp: '/order/user/apply/order/list',
    shows: says('申请成功'),
    // Names no field, so it works only while the page has a single textbox; with two, Playwright
    // refuses to fill.
    correct: (app) => app.top.getByRole('textbox').fill('下午到场'),
    withdrawPath: '/order/service/order/cancel',
  },
})
