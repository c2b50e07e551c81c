/*
 * Tests custom roles through the calls of the backend, from creating a role to what its people
 * then see. Each test starts from reset records with the default user logged in, who makes and
 * fills the role; a later `login` changes the user for whom the following calls run. The tests
 * cover granting apps, lifting a refusal, and refusing changes to users without the right.
 */
import { beforeEach, expect, it } from 'vitest'
import type { UserApp } from '@/common/api/app'
import type { CustomRole, RoleAppGroup } from '@/common/api/roles'
import { mainCommunity } from '../../records/communities/communities'
import { call, codeOf, get, login, post, reset } from '../../testing/calls'

const path = '/sec/ma/role/custom'
const person = '13800000004'

beforeEach(async () => {
  await reset()
  await login()
})

async function newRole() {
  // Creating a role returns no data, so its code has to be looked up in the list by name.
  await post(`${path}/create`, { roleName: '值守', code: '' })
  const roles: CustomRole[] = (await get(`${path}/list`, { search: '', pageNo: 1, pageSize: 20 })).data
  return roles.find(({ name }) => name === '值守')!
}

const appsOf = async () => (await get('/sec/ma/user/apps/list')).defaultApps as UserApp[]

it('a custom role grants its rights while its people act for the organisation that made the role', async () => {
  const { code: roleCode } = await newRole()
  const tree: RoleAppGroup[] = await get(`${path}/content/list`, { roleCode })
  const apps = tree.flatMap((group) => group.apps!)
  expect(new Set(apps.map(({ code }) => code)).size, 'no app stands in two groups').toBe(apps.length)
  const vote = apps.find(({ code }) => code === 'vote')!
  const codes = vote.menus!.find(({ code }) => code === 'vote.voteRecord.joinCode')!
  // Grants `add` alone and sends the other functions as refused. The app list further down is
  // expected to hold only `add`.
  const func = codes.func!.map((right) => ({ ...right, auth: right.code === 'add' }))
  // Menus and components are named by id, the app by code, just as the role's content is saved.
  const metas = [{ code: 'vote', func: [], menus: [{ id: codes.id, func }], components: [{ id: vote.components![0].id }] }]
  const relation = { roleCode, userPhones: [person] }
  // This has to run before the content is saved, while the role still has no apps. The same
  // relation is accepted afterwards.
  expect(await codeOf(`${path}/user/relate`, relation), 'a role without apps has no people').not.toBe('0000')
  await post(`${path}/content/save`, { roleCode, metas })
  await post(`${path}/user/relate`, relation)

  await login(person)
  expect((await get('/res/ma/auth/community/list'))[0]).toMatchObject(mainCommunity)
  // `toMatchObject` also compares the length of arrays, so an extra app, menu or function would
  // fail the test.
  expect(await appsOf()).toMatchObject([
    { code: 'vote', auth: true, menus: [{ code: codes.code, auth: true, func: [{ code: 'add', auth: true }] }] },
  ])
  expect(await get('/sec/ma/user/apps/component/list')).toEqual([{ code: 'vote.riskWarning' }])

  const { userInfo } = await get('/sec/ma/user/info')
  // The role belongs to the organisation of the user who made it. After the change to 2002 it no
  // longer counts, and both lists must be empty.
  await get('/sec/organize/change', { agentId: 2002, operatorId: userInfo.opId })
  expect([await appsOf(), await get('/res/ma/auth/community/list')]).toEqual([[], []])
})

it("a custom role lifts a refusal of the user's own role, and changes no other right", async () => {
  const { code: roleCode } = await newRole()
  await post(`${path}/content/save`, {
    roleCode,
    metas: [
      {
        code: 'community',
        func: [
          { code: 'add', auth: true },
          { code: 'update', auth: false },
        ],
      },
    ],
  })
  // This user's own role refuses the functions. The custom role grants `add` and leaves `update`
  // refused, so only `add` may change.
  await post(`${path}/user/relate`, { roleCode, userPhones: ['13800000006'] })
  await login('13800000006')
  const community = await get('/sec/ma/user/apps/menu/list', { appCode: 'community' })
  expect(community).toMatchObject({
    auth: true,
    func: [
      { code: 'add', auth: true },
      { code: 'update', auth: false },
    ],
  })
  // The role doesn't mention this app, so its refusal must remain.
  expect(await get('/sec/ma/user/apps/menu/list', { appCode: 'wj' })).toMatchObject({ func: [{ code: 'update', auth: false }] })
})

it.each([
  ['create', { roleName: '值守', code: '' }],
  ['update', { roleName: '值守', code: 'CR1001' }],
  ['delete', { code: 'CR1001' }],
  ['user/relate', { roleCode: 'CR1001', userPhones: [person] }],
  ['content/save', { roleCode: 'CR1001', metas: [] }],
])('%s is refused without this function of "APP权限"', async (change, body) => {
  // The first user's role lacks the function; in the second user's role the function is switched off.
  for (const phone of ['13800000007', '13800000006']) {
    // Logging in inside the loop runs the same change once for each user. `call` is used here
    // because the test needs the message of the reply.
    await login(phone)
    expect((await call('POST', `${path}/${change}`, body)).reply.msg).toBe('无权限')
  }
})
