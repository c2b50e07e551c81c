/*
 * Checks the settings for outgoing calls: SIP accounts and the telephonists they belong to, a
 * telephonist's caller number, and the call limits of a service order. Several tests let a
 * response get lost after the server has acted, and then expect the page to find out the outcome
 * by searching the list of accounts. Others change the type of values in a reply, or let a
 * colleague's session step in between two steps of the page. Presets for the same path are used up
 * in the order in which they are given.
 */
import { colleagueOf } from './colleague'
import { expect, test } from './support'

const hub = '/#/pages/workspace/callSetting/callSettingPage'

test('a SIP account is created, given to a telephonist and taken back', async ({ app }) => {
  await app.login(undefined, hub)
  await app.top.getByRole('heading', { name: 'Pim呼叫' }).click()
  await expect(app.top.getByRole('heading', { name: 'SIP账号(24)' })).toBeVisible()
  await app.tap('新增SIP账号')
  await app.top.getByRole('textbox', { name: 'SIP账号' }).fill('89001')
  // Saving without a password must stop at the message and leave the typed account in place.
  await app.tap('保存')
  await expect(app.page.getByText('请输入SIP密码')).toBeVisible()
  await app.top.getByRole('textbox', { name: 'SIP密码' }).fill('sip-secret')
  await app.top.getByText('请选择外显号码').click()
  await app.top.getByText('05718883102(杭州)').click()
  await app.tap('确定')
  // The response gets lost, but the server has created the account.
  await app.next({ path: '/cs/v2/sip/account/add', drop: true })
  // One tap has to be enough: the page looks the account up after the lost response instead of
  // leaving the user with an error.
  await app.tap('保存')

  // The locator is evaluated anew at each use, so it follows the card while its text changes from
  // 关联话务员 to the telephonist and back.
  const account = app.card('89001')
  await account.getByText('关联话务员').click()
  await expect(app.top.getByRole('dialog')).toContainText('SIP账号89001')
  await app.top.getByPlaceholder('请输入话务员昵称').fill('静怡')
  await app.top.getByRole('radio', { name: '欧阳静怡' }).click()
  await app.tap('确定')
  await expect(account).toContainText('欧阳静怡(13800000007)')
  await expect(account).not.toContainText('sip-secret')
  await account.getByText('取消关联').click()
  await app.tap('确定')
  await expect(account.getByText('关联话务员')).toBeVisible()
})

test('a SIP account whose response got lost is found, also if the server sends the account as a number', async ({ app, page }) => {
  await app.login(undefined, '/#/pages/workspace/callSetting/pim/modules/editSipAccount?type=add')
  await app.top.getByRole('textbox', { name: 'SIP账号' }).fill('89001')
  await app.top.getByRole('textbox', { name: 'SIP密码' }).fill('sip-secret')
  await app.top.getByText('请选择外显号码').click()
  await app.top.getByText('05718883102(杭州)').click()
  await app.tap('确定')
  await app.next({ path: '/cs/v2/sip/account/add', drop: true })
  // The look-up after the lost response passes through here. Without its quotes the account
  // arrives as the number 89001, which a strict comparison with the typed text would miss.
  await page.route('**/cs/v2/sip/account/page', async (call) => {
    const reply = await call.fetch()
    await call.fulfill({ body: (await reply.text()).replace('"89001"', '89001') })
  })
  await app.tap('保存')
  // The add request got no response, so this message can only come from the look-up.
  await expect(page.getByText('新增成功')).toBeVisible()
})

test('the caller number of an account is marked in the list, also if the server sends numbers instead of texts', async ({ app }) => {
  // Gives the numbers 5718883101 and 5718883102, while the address of the page carries the current
  // one as text. Marking it needs a comparison that disregards the type.
  const numbers = [1, 2].map((last) => ({ displayNum: 5718883100 + last, cityName: '杭州' }))
  await app.login()
  await app.next({ path: '/cs/v2/sip/display/num/page', body: { code: '0000', data: { data: numbers } } })
  await app.open('/pages/workspace/callSetting/pim/modules/editSipAccount?type=edit&account=1&phone=5718883102&display=5718883102')
  await app.top.getByText('5718883102').click()
  // The check also fails if both numbers are marked, because the locator must match a single
  // button.
  await expect(app.top.getByRole('dialog').getByRole('button', { pressed: true })).toHaveText(/5718883102/)
})

test("after a lost response the user can give the account to another telephonist; a colleague's decision is shown", async ({
  app,
  page,
}) => {
  const relate = '/cs/v2/sip/account/user/relate/modify'
  const choose = async (nick: string, name: string) => {
    await app.top.getByPlaceholder('请输入话务员昵称').fill(nick)
    await app.top.getByRole('radio', { name }).click()
    await app.tap('确定')
  }
  await app.login(undefined, '/#/pages/workspace/callSetting/pim/sipAccountPage')
  // Stands for the first account without a telephonist at the time of use. The name is therefore
  // read at once and `account` bound to it; after the change, `free` points to another card.
  const free = app.top.locator('.card').filter({ hasText: '关联话务员' }).first().getByRole('heading')
  const account = app.card(await free.innerText())
  await account.getByText('关联话务员').click()
  // The look before the change succeeds. The response to the change gets lost, and the search for its outcome fails.
  await app.next({ path: '/cs/v2/sip/account/page', wait: 1, times: 2 })
  await app.next({ path: relate, drop: true })
  // These failures queue behind the two undisturbed looks preset for the same path, so they hit
  // the search that follows the lost change.
  await app.next({ path: '/cs/v2/sip/account/page', status: 503, times: 4 })
  await choose('静怡', '欧阳静怡')
  await app.allLoaded()
  // The server has already given the account to 欧阳静怡, by the user's own lost attempt. The dialog
  // is still open, and a new choice must replace that one instead of being refused as a conflict.
  await choose('明远', '顾明远')
  await expect(page.getByText('关联成功')).toBeVisible()
  await expect(account).toContainText('顾明远')

  const other = await free.innerText()
  await app.card(other).getByText('关联话务员').click()
  // The first recorded change was for 欧阳静怡, so its body supplies the code that the colleague's
  // request needs.
  const { telUserCode } = (await app.requests(relate))[0].body as { telUserCode: string }
  // The colleague acts while the user's dialog is already open, so the page has to look again
  // before its own change to notice it.
  await (await colleagueOf(app)).post(relate, { account: other, telUserCode })
  await choose('明远', '顾明远')
  await expect(page.getByText('该账号已关联欧阳静怡')).toBeVisible()
  await expect(app.card(other)).toContainText('欧阳静怡')
})

test('a telephonist gets a caller number; the limits of a service order are changed', async ({ app }) => {
  await app.login(undefined, hub)
  await app.top.getByRole('heading', { name: '通呼叫' }).click()
  await app.top.getByText('请选择话务员').click()
  await app.top.getByPlaceholder('名称搜索').fill('顾明远')
  await app.tap('搜索')
  await app.top.getByText('13800000005').click()
  await app.top.getByLabel('外呼号码').fill('13800006666')
  await app.top.getByText('请选择外呼渠道').click()
  await app.tap('通呼叫')
  await app.tap('提交')
  await expect(app.page.getByText('提交成功')).toBeVisible()
  const [{ body }] = await app.requests('/cs/v2/oper/caller/bind')
  // 2 is the value sent for the channel 通呼叫. No display number was chosen, and the field is sent
  // empty.
  expect(body).toMatchObject({ userCode: 'OP1005', caller: '13800006666', channelType: 2, displayNum: '' })

  await app.top.getByRole('heading', { name: '外呼次数' }).click()
  await app.tap('搜索')
  await app.top.getByPlaceholder('请输入活动名称').fill('翠湖雅集')
  await app.page.keyboard.press('Enter')
  const order = app.card('翠湖雅集第二次业主大会')
  const limits = '/order/content/config/voice/call/get'
  // The first load fails and the second gets the values below, one preset for each.
  await app.next({ path: limits, status: 500 })
  await app.next({
    path: limits,
    body: { code: '0000', data: { goodsCode: '', dayCalledCount: 3, projectCalledCount: 9, projectVoterCount: 9 } },
  })
  await order.getByText('修改外呼次数').click()
  await expect(app.top.getByRole('button', { name: '重新加载' })).toBeVisible()
  // As long as the current limits are unknown there must be nothing to confirm, or the user could
  // overwrite them blindly.
  await expect(app.top.getByRole('button', { name: '确认' })).toHaveCount(0)
  await app.tap('重新加载')
  // Zero is refused with the same message as a missing number.
  await app.top.getByLabel('每日单票权次数').fill('0')
  await app.tap('确认')
  await expect(app.page.getByText('请输入每日单票权次数')).toBeVisible()
  await app.top.getByLabel('每日单票权次数').fill('7')
  await app.tap('确认')
  await expect(order).toContainText('沈嘉宁')
  await order.getByText('修改外呼次数').click()
  // Both presets are used up by now, so the 7 comes from the server. The preset value was 3.
  await expect(app.top.getByLabel('每日单票权次数')).toHaveValue('7')
})
