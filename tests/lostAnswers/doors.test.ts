import { lostAnswers } from '../lostAnswers'
import { type App, expect } from '../support'

const houseName = '1幢1单元102室'

const isDone = (text: string) => (app: App) => expect(app.page.getByText(text)).toBeVisible()
const tap = (button: string) => (app: App) => app.tap(button)
const remark = (app: App) => app.top.getByLabel('拜访备注').fill('周末再来')
const nameOwner = (name: string) => (app: App) => app.top.getByLabel('业主姓名', { exact: true }).fill(name)

/** The card of a house, from the list of those who are canvassed. */
async function openHouse(app: App, list: string, house = houseName) {
  await app.open(list)
  await app.top.locator('.house-card').filter({ hasText: house }).getByRole('heading').click()
  await app.top.getByText('我已知晓').click()
}

const voters = '/pages/workspace/vote/offline/index?code=VS1201'
const survey = '/pages/workspace/survey/server/offline/index?code=WJ2001'
const questionnaire = '/pages/workspace/wj/offline/index?code=WQ2001'

const visitTo = (list: string) => async (app: App) => {
  await openHouse(app, list)
  await app.tap('更新拜访记录')
  await app.tap('非自住')
}

const ownerOf = (list: string) => async (app: App) => {
  await openHouse(app, list)
  await app.tap('业主变更')
  await expect(app.top.getByLabel('业主姓名', { exact: true })).not.toHaveValue('')
  await nameOwner('程远')(app)
}

lostAnswers('at the door', {
  'a visit to a voter': {
    fill: visitTo(voters),
    send: tap('确定更新'),
    path: '/poll/visit/goHouse/save',
    lookUp: '/poll/elector/visit/record',
    shows: isDone('提交成功'),
    correct: remark,
  },
  'a ballot': {
    async fill(app) {
      await openHouse(app, voters)
      await app.tap('更新拜访记录')
      await app.tap('去投票')
      await app.tap('下一步')
      await expect(app.title).toHaveText('确定提交')
    },
    send: tap('确定提交'),
    path: '/poll/vote/exec/offline',
    lookUp: '/poll/elector/join/record/list',
    shows: isDone('提交成功'),
  },
  'new owners of a voter\'s house': {
    fill: ownerOf(voters),
    send: tap('提交'),
    path: '/poll/visit/owner/change',
    shows: isDone('提交成功'),
    correct: nameOwner('陈慕华'),
  },
  'a visit for a survey': {
    fill: visitTo(survey),
    send: tap('确认更新'),
    path: '/wj/survey/offline/visit/add',
    lookUp: '/wj/survey/participant/visit/list',
    shows: isDone('提交成功'),
    correct: remark,
  },
  'the answers of a household': {
    async fill(app) {
      await openHouse(app, survey)
      await app.tap('更新拜访记录')
      await app.tap('去填写问卷')
      await app.top.getByText('不满意', { exact: true }).click()
      await app.tap('下一步')
      await expect(app.title).toHaveText('确认提交')
    },
    send: tap('确定提交'),
    path: '/wj/answer/offline/submit',
    lookUp: '/wj/participant/answer/list',
    shows: isDone('提交成功'),
    async correct(app) {
      await app.tap('返回修改')
      await app.top.getByText('基本满意', { exact: true }).click()
      await app.tap('下一步')
    },
  },
  'new owners for a survey': {
    fill: ownerOf(survey),
    send: tap('提交'),
    path: '/wj/participant/modify',
    shows: isDone('提交成功'),
    correct: nameOwner('陈慕华'),
  },
  'a visit for an older questionnaire': {
    fill: visitTo(questionnaire),
    send: tap('提交'),
    path: '/wj/offline/visit/add',
    lookUp: '/wj/visit/record/query',
    shows: isDone('提交成功'),
    correct: remark,
  },
  'new owners for an older questionnaire': {
    fill: ownerOf(questionnaire),
    send: tap('提交'),
    path: '/crm/cust/vt/owner/modify',
    shows: isDone('提交成功'),
    correct: nameOwner('陈慕华'),
  },
})
