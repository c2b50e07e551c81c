import { type App, expect } from '../support'
import { lostAnswers } from '../lostAnswers'

const newNumber = '13912345678'

/** By the labels beside the fields. */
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
    correct: (app) => app.top.getByLabel('角色名称').fill('白班值守'),
    replacePath: '/sec/ma/role/custom/update',
  },
  'a new account': {
    async fill(app) {
      await app.open('/pages/main/register/register')
      await fillIn(app, { 真实姓名: '许知远', 手机号: newNumber, 密码: 'xin-mima-8', 再次输入密码: 'xin-mima-8' })
      await app.top.getByText('获取验证码').click()
      await app.slide()
      await expect(app.page.getByText('验证码已发送', { exact: true })).toBeVisible()
      await fillIn(app, { 验证码: await app.smsCode(newNumber) })
    },
    send: (app) => app.top.getByRole('button', { name: '注 册' }).click(),
    path: '/sec/phone/register',
    lookUp: '/sec/phone/register/check',
    shows: (app) => expect(app.page.getByText('注册成功')).toBeVisible(),
  },
  'an application to join': {
    async fill(app) {
      await app.open('/pages/user/settle/settlePage?type=bexa')
      await fillIn(app, { 公司名称: '湖畔物业', 详细地址: '文二西路 700 号', 申请人: '陈慕华', 联系方式: newNumber })
      await app.top.getByText('所在省市').click()
      await app.top.getByText('西湖区').click()
      await app.tap('确定')
      await app.top.getByText('街道社区').click()
      await app.top.getByText('文新街道').click()
      await expect(app.top.getByText('骆家庄社区')).toBeVisible()
      await app.tap('确定')
      await app.tap('获取验证码')
      await app.slide()
      await expect(app.page.getByText(`已成功发送短信到${newNumber}`)).toBeVisible()
      await fillIn(app, { 验证码: await app.smsCode(newNumber) })
    },
    send: (app) => app.tap('申请入驻'),
    path: '/sec/settleIn/ma/apply',
    shows: (app) => expect(app.title).toHaveText('申请成功'),
  },
})
