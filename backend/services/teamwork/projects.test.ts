import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { NodeContentList } from '@/common/api/nodeContents'
import type { TeamworkProcess, TeamworkProject } from '@/common/api/teamworkProjects'
import { codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const rows = async (status: number | null = null, scope = 1): Promise<TeamworkProject[]> =>
  (await post('/teamwork/tk/project/page', { pageNo: 1, pageSize: 100, title: '', scope, status })).data

it('has projects in every state, and finds those of the user', async () => {
  const all = await rows()
  expect(new Set(all.map(({ status }) => status))).toEqual(new Set([1, 2, 3, 4, 5]))
  expect(all.some(({ totalCount }) => !totalCount)).toBe(true)
  expect(all.some(({ totalCount, finishCount }) => totalCount && totalCount === finishCount)).toBe(true)
  const own = await rows(null, 2)
  expect(own.length).toBeLessThan(all.length)
})

it('counts a node that is completed, and shows what was recorded there to those who may see it', async () => {
  const [before] = await rows()
  await post('/teamwork/tk/node/content/create', { nodeCode: 'XM2001-2-3', describe: '已答复 12 个问题', status: 2, visibilityRequest: { type: 2 } })
  const [after] = await rows()
  expect(after!.finishCount).toBe(before!.finishCount + 1)
  const contents = async () => ((await get('/teamwork/tk/node/content/list', { nodeCode: 'XM2001-2-3' })) as NodeContentList).nodeContentList!
  expect((await contents())[0]!.content!.describe).toBe('已答复 12 个问题')
  await login('13800000007')
  expect(await contents()).toEqual([])
  expect(await codeOf('/teamwork/tk/node/status/modify', { nodeCode: 'XM2001-2-3', status: 2 })).not.toBe('0000')
  await login()
})

it('keeps the choice of processes as a template of the user', async () => {
  const processes: TeamworkProcess[] = await get('/teamwork/tk/process/list', { projectCode: 'XM2003' })
  const processList = processes.map(({ code, title, nodeList }, index) => ({
    ...{ code, title, showFlag: index < 2 },
    nodeList: nodeList!.map((node) => ({ code: node.code, title: node.title, showFlag: index < 2, description: node.desc ?? '' })),
  }))
  await post('/teamwork/tk/project/process/modify', { code: 'XM2003', processList, saveUserTemplate: true, templateTitle: '外墙维修' })
  const own = await get('/teamwork/tk/user/template/list')
  const kept = await get('/teamwork/tk/template/pn/detail', { templateCode: own.at(-1).code })
  expect([own.at(-1).title, kept.processList.map(({ title }: TeamworkProcess) => title)]).toEqual(['外墙维修', ['立项', '施工']])
})
