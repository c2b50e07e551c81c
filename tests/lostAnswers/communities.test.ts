import { expect } from '../support'
import { lostAnswers } from '../lostAnswers'

lostAnswers('communities', {
  'a contact person': {
    async fill(app) {
      await app.open('/pages/workspace/vote/setting/modules/selectContactPersonPage')
      await app.tap('添加人员')
      await app.top.getByLabel('姓名', { exact: true }).fill('周梅')
      await app.top.getByLabel('账号').fill('13800007788')
    },
    send: (app) => app.top.getByRole('dialog').getByRole('button', { name: '确认' }).click(),
    path: '/res/manage/contact/add',
    lookUp: '/res/manage/contact/list',
    shows: (app) => expect(app.page.getByText('添加成功')).toBeVisible(),
    correct: (app) => app.top.getByLabel('姓名', { exact: true }).fill('周小梅'),
    replacePath: '/res/manage/contact/modify',
  },
})
