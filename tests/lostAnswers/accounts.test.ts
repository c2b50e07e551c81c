/*
 * Puts four account forms through the shared lost-response tests, which are registered when
 * `lostAnswers` is called. Each entry gives the steps that fill in and send a form, and the path
 * by which its requests are counted. The optional parts decide which further tests run: the role
 * and the password can be corrected, and only the role is entered a second time.
 */
import { choosePlace } from '../choosePlace'
import { lostAnswers } from '../lostAnswers'
import { type App, expect } from '../support'

/**
 * Goes into the form, the expected message and the request for the code, so the three have to
 * agree.
 */
const newNumber = '13912345678'

/** Fills in fields, named by their labels. */
async function fillIn(app: App, values: Record<string, string>) {
  for (const [label, value] of Object.entries(values)) await app.top.getByLabel(label, { exact: true }).fill(value)
}

lostAnswers('accounts', {
  'a role': {
    async fill(app) {
      await app.open('/pages/user/permission/roleList')
      await app.tap('创建角色')
      await app.top.getByLabel('角色名称').fill('夜班值守')
    },
    send: (app) => app.tap('确认'),
    path: '/sec/ma/role/custom/create',
    lookUp: '/sec/ma/role/custom/list',
    shows: (app) => expect(app.page.getByText('创建成功')).toBeVisible(),
    // The server has stored the role by now, so the new name is expected in one request to
    // `replacePath`.
    correct: (app) => app.top.getByLabel('角色名称').fill('白班值守'),
    replacePath: '/sec/ma/role/custom/update',
    // Starts at the button, because the test has already closed the form and come back to the
    // list.
    async again(app) {
      await app.tap('创建角色')
      await app.top.getByLabel('角色名称').fill('夜班值守')
    },
  },
  'a new password': {
    async fill(app) {
      await app.open('/pages/user/settings/modules/changePassword')
      await fillIn(app, { 新密码: 'xin-mima-8', 确认密码: 'xin-mima-8' })
    },
    send: (app) => app.tap('确定'),
    path: '/sec/ma/user/phone/pwd/change',
    lookUp: '/sec/ma/user/password/check',
    shows: (app) => expect(app.page.getByText('修改成功')).toBeVisible(),
    correct: (app) => fillIn(app, { 新密码: 'xin-mima-9', 确认密码: 'xin-mima-9' }),
  },
  "the removal of the user's account": {
    fill: (app) => app.open('/pages/user/info/modules/removeUser'),
    send: (app) => app.tap('我已阅读并申请注销'),
    path: '/sec/ma/user/remove',
    lookUp: '/sec/phone/register/check',
    // Polls until the login page is the only page left, since the app changes pages some time
    // after the tap.
    shows: (app) => expect.poll(() => app.pages()).toEqual(['pages/main/login/login']),
  },
  'an application to join': {
    async fill(app) {
      await app.open('/pages/user/settle/settlePage?type=bexa')
      await fillIn(app, { 公司名称: '湖畔物业', 详细地址: '文二西路 700 号', 申请人: '陈慕华', 联系方式: newNumber })
      await choosePlace(app)
      await app.tap('获取验证码')
      await app.slide()
      // The code is read only after the app has reported the message as sent.
      await expect(app.page.getByText(`已成功发送短信到${newNumber}`)).toBeVisible()
      await fillIn(app, { 验证码: await app.smsCode(newNumber) })
    },
    send: (app) => app.tap('申请入驻'),
    path: '/sec/settleIn/ma/apply',
    shows: (app) => expect(app.title).toHaveText('申请成功'),
  },
})
