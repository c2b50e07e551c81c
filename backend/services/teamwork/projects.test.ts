/*
 * Tests the project endpoints by calling them as different users. The records are reset before
 * each test, but the first login happens only once, so a test that switches to another user logs
 * in again with the default one before it ends. Most checks read the data back through another
 * endpoint instead of trusting the reply of the change.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { ContentLogRow, NodeContentList } from '@/common/api/nodeContents'
import type { TeamworkProcess, TeamworkProject, TeamworkProjectDetail } from '@/common/api/teamworkProjects'
import { call, codeOf, get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

/**
 * A null status matches projects in any state. Scope 2 limits the list to projects the user takes
 * part in, and scope 1 doesn't.
 */
const rows = async (status: number | null = null, scope = 1): Promise<TeamworkProject[]> =>
  (await post('/teamwork/tk/project/page', { pageNo: 1, pageSize: 100, title: '', scope, status })).data

it("has projects in every state, and finds the user's projects", async () => {
  const all = await rows()
  // Comparing sets fails both when a state has no project and when a project has an unknown state.
  expect(new Set(all.map(({ status }) => status))).toEqual(new Set([1, 2, 3, 4, 5]))
  expect(all.some(({ totalCount }) => !totalCount)).toBe(true)
  expect(all.some(({ totalCount, finishCount }) => totalCount && totalCount === finishCount)).toBe(true)
  const own = await rows(null, 2)
  expect(own).not.toEqual([])
  expect(own.length).toBeLessThan(all.length)
})

it('counts a completed node, and shows its contents to users who may see them', async () => {
  // The first row must be the project of node XM2001-2-3, because only that project's count rises
  // by one.
  const [before] = await rows()
  await post('/teamwork/tk/node/content/create', {
    nodeCode: 'XM2001-2-3',
    describe: '已答复 12 个问题',
    status: 2,
    visibilityRequest: { type: 2 },
  })
  const [after] = await rows()
  expect(after!.finishCount).toBe(before!.finishCount + 1)
  // The contents are fetched anew on every call, because the test compares what two users get for
  // the same node.
  const contents = async () =>
    ((await get('/teamwork/tk/node/content/list', { nodeCode: 'XM2001-2-3' })) as NodeContentList).nodeContentList!
  expect((await contents())[0].content!.describe).toBe('已答复 12 个问题')
  const code = (await contents())[0].code
  await login('13800000007')
  expect(await contents()).toEqual([])
  // Three more endpoints lead to the same content, so each must refuse it with the same message.
  const paths = [`content/get?contentCode=${code}`, `user/content/detail/get?code=${code}`, `content/visibility/get?code=${code}`]
  for (const path of paths) expect((await call('GET', `/teamwork/tk/${path}`)).reply.msg).toBe('该内容未对您公开')
  expect(await codeOf('/teamwork/tk/node/status/modify', { nodeCode: 'XM2001-2-3', status: 2 })).not.toBe('0000')
  await login()
})

it("lets only the project's own people change its steps", async () => {
  const project: TeamworkProjectDetail = await get('/teamwork/tk/project/detail', { code: 'XM2001' })
  // The detail names a node's text `desc`, but the form sends it as `description`. Without this
  // copy, storing the form would drop the texts, and the steps would count as changed.
  const unchanged = project.processList!.map((process) => ({
    ...process,
    nodeList: process.nodeList!.map((node) => ({ ...node, description: node.desc ?? '' })),
  }))
  // Hides just the first process, so these steps differ from the stored ones.
  const processList = unchanged.map((process, index) => ({ ...process, showFlag: index > 0 }))
  const form = { ...project, memberList: project.adminList }
  await login('13800000007')
  const answers = [
    await codeOf('/teamwork/tk/project/process/modify', { code: 'XM2001', processList, saveUserTemplate: false, templateTitle: '' }),
    await codeOf('/teamwork/tk/project/modify', { ...form, processList }),
    await codeOf('/teamwork/tk/project/modify', { ...form, processList: unchanged, title: '业主大会（第二次）' }),
  ]
  // The first two calls change the steps and are refused. The third sends the steps unchanged with
  // a new title, which this user may do.
  expect(answers).toEqual(['9999', '9999', '0000'])
  // The old process list also proves that the refused calls stored nothing.
  expect(await get('/teamwork/tk/project/detail', { code: 'XM2001' })).toMatchObject({
    title: '业主大会（第二次）',
    processList: project.processList,
  })
  await login()
})

it('deletes a project, and leaves its logs to their authors', async () => {
  await post('/teamwork/tk/project/del', { code: 'XM2001' })
  const [log, other] = ['NR3001', 'NR3002']
  await login('13800000007')
  // The log has lost its project, but another user still can't change it.
  expect(await codeOf('/teamwork/tk/node/content/modify', { code: log, describe: '' })).not.toBe('0000')
  await login()
  // Sending a node code attaches the log to a node of a project that still exists.
  await post('/teamwork/tk/node/content/modify', { code: log, describe: '公告已张贴', nodeCode: 'XM2003-1-1' })
  await post('/teamwork/tk/node/content/del', { code: other, type: 2 })
  const own: { data: ContentLogRow[] } = await post('/teamwork/tk/node/content/page', { search: '', scope: 3, pageNo: 1, pageSize: 99 })
  expect(own.data.find(({ code }) => code === log)).toMatchObject({ nodeCode: 'XM2003-1-1', content: { describe: '公告已张贴' } })
  expect(own.data.some(({ code }) => code === other)).toBe(false)
  expect(await codeOf('/teamwork/tk/user/evaluation/del', { code: 'PJ1002' })).not.toBe('0000')
})

it('moves a published log to its new node', async () => {
  const [from, to] = ['XM2001-2-1', 'XM2003-1-1']
  // Asks the node for its logs instead of reading the log, so a log that stayed at its old node
  // would be noticed.
  const isAt = async (nodeCode: string) =>
    ((await get('/teamwork/tk/node/content/list', { nodeCode })) as NodeContentList).nodeContentList!.some(({ code }) => code === 'NR3001')
  expect([await isAt(from), await isAt(to)]).toEqual([true, false])
  await post('/teamwork/tk/node/content/modify', { code: 'NR3001', nodeCode: to, status: 1 })
  expect([await isAt(from), await isAt(to)]).toEqual([false, true])
})

it('lets authors choose who sees a log only where they may change it', async () => {
  // The second user has written a log for a project of other people.
  for (const phone of ['13800000001', '13800000006']) {
    await login(phone)
    // The flag in the list must agree with what the endpoint accepts for each log. The code is
    // part of both compared values, so that a failure names the log.
    const own: { data: ContentLogRow[] } = await post('/teamwork/tk/node/content/page', { search: '', scope: 3, pageNo: 1, pageSize: 99 })
    for (const { code, visibilityFlag } of own.data)
      expect([code, await codeOf('/teamwork/tk/node/content/modify', { code })]).toEqual([code, visibilityFlag ? '0000' : '9999'])
  }
  await login()
})

it('keeps the choice of processes as a template of the user', async () => {
  const processes: TeamworkProcess[] = await get('/teamwork/tk/process/list', { projectCode: 'XM2003' })
  // Only the first two processes are chosen, so the template must hold exactly those two titles.
  const processList = processes.map(({ code, title, nodeList }, index) => ({
    code,
    title,
    showFlag: index < 2,
    nodeList: nodeList!.map((node) => ({ code: node.code, title: node.title, showFlag: index < 2, description: node.desc ?? '' })),
  }))
  await post('/teamwork/tk/project/process/modify', { code: 'XM2003', processList, saveUserTemplate: true, templateTitle: '外墙维修' })
  // A new template is added at the end of the list, so the last one is the one just saved.
  const own = await get('/teamwork/tk/user/template/list')
  const kept = await get('/teamwork/tk/template/pn/detail', { templateCode: own.at(-1).code })
  expect([own.at(-1).title, kept.processList.map(({ title }: TeamworkProcess) => title)]).toEqual(['外墙维修', ['立项', '施工']])
})
