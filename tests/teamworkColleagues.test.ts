import { colleagueOf, sharedForms } from './colleague'
import { expect, test } from './support'

const teamwork = '/pages/workspace/teamwork'
const api = '/teamwork/tk'

sharedForms({
  'a tag': {
    address: `${teamwork}/modules/tagManage/detail/index?code=BQ01&name=湖墅片区项目组`,
    begins: (app) => app.tap('移出'),
    async meanwhile({ get, post }) {
      const members = await get<{ phone: string, userName: string }[]>(`${api}/tag/user/list?tagCode=BQ01`)
      await post(`${api}/tag/user/relate/modify`, { code: 'BQ01', userList: [...members.map(({ phone, userName: name }) => ({ phone, name })), { phone: '13800007799', name: '周梅' }] })
    },
    async save(app) {
      await app.top.getByRole('button', { name: /^移出./ }).first().click()
      await app.tap('保存')
    },
    path: `${api}/tag/user/relate/modify`,
    holds: ['13800007799'],
  },
  'the summary of a project': {
    address: `${teamwork}/items/summary/index?projectCode=XM2001&communityId=3001`,
    begins: (app) => expect(app.top.getByLabel('许若溪的总结')).toBeVisible(),
    async meanwhile({ get, post }) {
      const { memberList } = await get<{ memberList: { memberSummarizeList: { userName: string }[] }[] }>(`${api}/project/summarize/detail?projectCode=XM2001`)
      const members = memberList.flatMap(({ memberSummarizeList }) => memberSummarizeList)
      const memberSummarizeList = members.map((member) => ({ ...member, summarize: member.userName === '许若溪' ? '' : '同事写的总结' }))
      await post(`${api}/project/summarize/modify`, { projectCode: 'XM2001', summarize: '全部完成', imageList: [], memberSummarizeList })
    },
    async save(app) {
      await app.top.getByLabel('许若溪的总结').fill('资料归档及时')
      await app.tap('提交')
    },
    path: `${api}/project/summarize/modify`,
    holds: ['"summarize":"全部完成"', '同事写的总结', '资料归档及时'],
  },
})

test('a switch that a colleague has turned isn\'t turned back', async ({ app }) => {
  const path = `${api}/project/evaluation/switch/change`
  await app.login()
  await app.open(`${teamwork}/items/rate/index?projectCode=XM2001`)
  const opened = app.top.getByRole('switch', { name: '开启评价' })
  await expect(opened).toBeChecked()
  await (await colleagueOf(app)).get(`${path}?projectCode=XM2001`)
  await opened.click()
  await expect(app.top.getByText('尚未开启评价')).toBeVisible()
  expect(await app.requests(path)).toHaveLength(1)
})

test('a request that a colleague has refused isn\'t approved from an old list', async ({ app }) => {
  const path = `${api}/project/report/auth/modify`
  await app.login()
  await app.open(`${teamwork}/items/report/index?projectCode=XM2001&communityId=3001`)
  await app.top.getByText('有 9 个申请待审核').click()
  const request = app.top.getByRole('button', { name: '13800007422' })
  await request.click()
  const { get, post } = await colleagueOf(app)
  const waiting = await get<{ code: string, phone: string }[]>(`${api}/project/report/auth/list?projectCode=XM2001&status=1`)
  await post(path, { projectCode: 'XM2001', codeList: [waiting.find(({ phone }) => phone === '13800007422')!.code], status: 3 })
  await app.tap('通过')
  await app.tap('确定')
  await expect(request).toHaveCount(0)
  expect(await app.requests(path)).toHaveLength(1)
})
