/*
 * Runs the shared lost-response tests on communities, their contacts and residents, and on audits
 * and other decisions. The forms that create a record name a `replacePath`, since a correction has
 * to change the record that has arrived instead of adding another. Most decisions set
 * `looksFirst`, which adds tests where the look before them is refused or finds nothing and the
 * decision must still go out. Records that resemble an existing one set `hasTwin`.
 */
import { type App, expect } from '../support'
import { lostAnswers } from '../lostAnswers'

const manage = '/pages/workspace/manage'
const says = (text: string) => (app: App) => expect(app.page.getByText(text, { exact: true })).toBeVisible()
/**
 * The pattern is anchored at both ends: it accepts either word for yes, but no longer name that
 * contains one.
 */
const confirm = (app: App) =>
  app.top
    .getByRole('dialog')
    .getByRole('button', { name: /^(确认|确定)$/ })
    .click()

/** Fills in a community with the name and telephone of another community, but a different address. */
async function fillCommunity(app: App) {
  await app.open(`${manage}/community/modifyCommunity`)
  for (const [place, chosen] of [
    ['选择地区', /浙江省/],
    ['街道社区', '街道/'],
  ] as const) {
    // Each picker is confirmed with the entry it opens on. The row has to show the outcome before
    // the next picker is opened.
    await app.top.getByText(place).click()
    await app.tap('确定')
    await expect(app.top.locator('.form-row').filter({ hasText: place })).toContainText(chosen)
  }
  await app.top.getByLabel('小区名称').fill('运河上院')
  await app.top.getByLabel('联系电话').fill('0571-88000015')
  await app.top.getByLabel('详细地址').fill('桥弄街 99 号')
}

/** Fills in a resident with the name of an owner of the same house. */
async function fillResident(app: App) {
  await app.open(`${manage}/owner/modifyOwnerPage?custCode=C300100046&houseId=300100046&communityId=3001`)
  await app.top.getByLabel('住户姓名').fill('徐国栋')
}

const save = (app: App) => app.tap('保存')

lostAnswers('communities', {
  'a contact person': {
    async fill(app) {
      await app.open('/pages/workspace/vote/setting/modules/selectContactPersonPage')
      await app.tap('添加人员')
      await app.top.getByLabel('姓名', { exact: true }).fill('周梅')
      await app.top.getByLabel('账号').fill('13800007788')
    },
    send: confirm,
    path: '/res/manage/contact/add',
    lookUp: '/res/manage/contact/list',
    shows: says('添加成功'),
    correct: (app) => app.top.getByLabel('姓名', { exact: true }).fill('周小梅'),
    replacePath: '/res/manage/contact/modify',
  },
  'a community with the name and telephone of another': {
    fill: fillCommunity,
    send: save,
    path: '/vote/res/createCommunity.do',
    lookUp: '/res/community/getListByAgent',
    hasTwin: true,
    shows: says('提交成功'),
    // The house number goes from 99 to 98. The update is first lost on its way and then sent
    // again, so the count at `replacePath` goes from zero to one.
    correct: (app) => app.top.getByLabel('详细地址').fill('桥弄街 98 号'),
    replacePath: '/vote/res/updateResCommunity.do',
  },
  'an audit of a community': {
    // Nothing is filled in: the page is saved as loaded, and `answer` confirms it.
    fill: (app) => app.open(`${manage}/community/auditCommunity?cId=3007&name=湖滨花园小区`),
    send: save,
    answer: '确定',
    path: '/vote/res/checkCommuntityForMg.do',
    lookUp: '/res/community/detail',
    looksFirst: true,
    shows: says('审核成功'),
  },
  'the hiding of a community': {
    async fill(app) {
      await app.open(`${manage}/community/communityAuditPage`)
      await expect(app.card('运河上院')).toBeVisible()
    },
    send: (app) => app.card('运河上院').getByText('隐藏小区').click(),
    answer: '确定',
    path: '/res/community/enable/change',
    lookUp: '/res/community/page',
    looksFirst: true,
    // The outcome is read from the list: the card stays and offers 启用小区 in place of 隐藏小区.
    shows: (app) => expect(app.card('运河上院').getByText('启用小区')).toBeVisible(),
  },
  "the end of a community's sharing": {
    async fill(app) {
      await app.open(`${manage}/community/shareCommunityPage?cId=3001&name=锦绣江南花园三期`)
      await expect(app.card('安居第三方评估监理')).toBeVisible()
    },
    send: (app) => app.card('安居第三方评估监理').getByText('解绑').click(),
    answer: '确定',
    path: '/res/community/agent/relate/unbind',
    lookUp: '/res/community/agent/relate',
    // That no card is left proves something only because `fill` has seen the card before.
    shows: (app) => expect(app.card('安居第三方评估监理')).toHaveCount(0),
  },
  'a resident with the name and role of another': {
    fill: fillResident,
    send: save,
    path: '/crm/dm/house/owner/add',
    lookUp: '/crm/dm/house/owner/list',
    hasTwin: true,
    shows: says('提交成功'),
    // Filling in leaves the telephone number alone, so the correction adds it. The test treats a
    // missing field as null, which makes an added number count as a change.
    correct: (app) => app.top.getByLabel('手机号码').fill('13900001234'),
    replacePath: '/crm/dm/house/owner/modify',
  },
  "a decision on an owner's change": {
    async fill(app) {
      await app.open(`${manage}/owner/applyCheck/detail?id=70001`)
      // Sends nothing yet. It opens the dialog that `confirm` answers.
      await app.tap('通过')
    },
    send: confirm,
    path: '/crm/dm/cust/change/check',
    lookUp: '/crm/dm/cust/change/apply/detail',
    looksFirst: true,
    shows: says('审核完成'),
  },
  'an audit of an SMS signature': {
    async fill(app) {
      await app.open('/pages/workspace/sms/smsSignPage')
      await app.card('锦绣江南三期').getByText('审核', { exact: true }).click()
    },
    send: confirm,
    path: '/sms/sign/check/quick',
    lookUp: '/sms/sign/manage/list',
    looksFirst: true,
    hasTwin: true,
    shows: says('审核成功'),
    // An audit has no `replacePath`, so the one with the remark goes to `path` again.
    correct: (app) => app.top.getByRole('dialog').getByRole('textbox').fill('材料齐全'),
  },
})
