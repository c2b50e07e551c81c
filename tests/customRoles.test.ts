/*
 * Follows custom roles from creation to deletion, and checks what users with different rights can
 * do with them. Each test logs in by phone number, works on the role list and waits for the short
 * status messages, which confirm or refuse a step. A role needs an app before it can get users, so
 * the first test follows that order and then logs in as the new user to see the effect. Where the
 * screen can't show enough, the tests look at the requests that the server received.
 */
import { type App, expect, test } from './support'

const list = '/pages/user/permission/roleList'
const says = (app: App, text: string) => expect(app.page.getByRole('status').getByText(text, { exact: true })).toBeVisible()

/**
 * Drags from 20 pixels inside the right edge 200 pixels to the left. The slight drop of 4 pixels
 * must not turn the gesture into scrolling.
 */
async function slideOpen(app: App, name: string) {
  const { x, y, width } = (await app.card(name).boundingBox())!
  await app.page.mouse.move(x + width - 20, y + 20)
  await app.page.mouse.down()
  await app.page.mouse.move(x + width - 220, y + 24, { steps: 5 })
  await app.page.mouse.up()
}

test('a new role gets apps and users, and a user of the role finds the apps on the home tab', async ({ app }) => {
  test.slow()
  await app.login('13800000004')
  // The starting point for the end of the test: without the role this user has no app tiles of
  // their own.
  await expect(app.top.locator('.app-tile')).toHaveText(['更多应用'])

  await app.login('13800000001', `/#${list}`)
  await app.tap('创建角色')
  await app.tap('确认')
  await says(app, '请输入角色名称')
  await app.top.getByLabel('角色名称').fill('夜班值守')
  await app.tap('确认')
  await says(app, '创建成功')
  const role = app.card('夜班值守')
  await role.getByText('关联员工').click()
  await says(app, '请先关联应用后再关联员工')

  await role.getByText('关联应用').click()
  await app.tap('保存')
  await says(app, '至少关联一个应用')
  await app.top.getByPlaceholder('请输入应用名称').fill('预约')
  await app.top.getByText('预约回访', { exact: true }).first().click()
  // Choosing an app chooses all its rights.
  await expect(app.top.getByRole('button', { name: '修改' })).toHaveAttribute('aria-pressed', 'true')
  await app.top.getByPlaceholder('请输入应用名称').fill('小区管理')
  await app.top.getByText('小区管理', { exact: true }).click()
  // All rights of the app were chosen with it, so this click takes one away. It is sent as auth:
  // false and isn't left out.
  await app.top.getByRole('button', { name: '新增' }).click()
  await app.tap('保存')
  await says(app, '保存成功')
  // The first request already holds both apps, which proves that the refused attempt to save
  // without an app sent nothing.
  expect((await app.requests('/sec/ma/role/custom/content/save'))[0].body.metas).toEqual([
    { code: 'visitSchedule', func: [{ code: 'update', name: '修改', auth: true }], components: [{ id: 903 }] },
    {
      code: 'community',
      func: [
        { code: 'add', name: '新增', auth: false },
        { code: 'update', name: '修改', auth: true },
      ],
    },
  ])
  await app.pressBack()

  await app.allLoaded()
  await role.getByText('关联员工').click()
  await app.top.getByRole('button', { name: '林初' }).click()
  // Prepares a refusal for one request and has to come before the tap. The second tap then gets
  // the normal answer.
  await app.next({ path: '/sec/ma/role/custom/user/relate', msg: '系统繁忙' })
  await app.tap('确定')
  await says(app, '系统繁忙')
  // The user's choice stays after the refusal.
  await expect(app.top.getByRole('button', { name: '林初' })).toHaveAttribute('aria-pressed', 'true')
  await app.tap('确定')
  await says(app, '关联成功')

  await app.login('13800000004')
  await expect(app.top.locator('.app-tile')).toHaveText(['预约回访', '小区管理', '更多应用'])
  await app.top.getByText('小区管理').click()
  await expect(app.title).toContainText('小区管理')
  // The right to add was taken away above, so the page opens without its button.
  await expect(app.top.getByRole('button', { name: '新增小区' })).toHaveCount(0)
})

test('a card slides open to rename or delete its role, one at a time', async ({ app }) => {
  await app.login('13800000001', `/#${list}`)
  await slideOpen(app, '电话客服')
  await slideOpen(app, '小区管家')
  // Closed cards keep their buttons beyond the right edge, so visibility is judged by position.
  // Polling gives the first card time to slide shut after the second has opened.
  const shownActions = () =>
    app.top
      .getByRole('button', { name: '删除' })
      .evaluateAll((buttons) => buttons.filter((button) => button.getBoundingClientRect().left < innerWidth).length)
  await expect.poll(shownActions).toBe(1)
  const actionOf = (name: string, action: string) =>
    app.top.locator('.slide-card').filter({ hasText: name }).getByRole('button', { name: action })
  await actionOf('小区管家', '编辑').click()
  await expect(app.top.getByLabel('角色名称')).toHaveValue('小区管家')
  await app.top.getByLabel('角色名称').fill('楼栋管家')
  await app.tap('确认')
  await says(app, '编辑成功')
  await expect(app.card('楼栋管家')).toBeVisible()

  await slideOpen(app, '楼栋管家')
  await actionOf('楼栋管家', '删除').click()
  const question = app.top.getByRole('dialog').filter({ hasText: '确定要删除角色【楼栋管家】吗？' })
  // Searched within the dialog, because the cards behind it have buttons with the same name.
  await question.getByRole('button', { name: '删除' }).click()
  await says(app, '删除成功')
  await expect(app.card('楼栋管家')).toHaveCount(0)
})

test('a user without the right sees plain cards, and a refusal shows a message', async ({ app }) => {
  await app.login('13800000007', `/#${list}`)
  await expect(app.card('项目经理')).toBeVisible()
  // The role card is visible by now, so the buttons aren't missing merely because the list is
  // still loading.
  await expect(app.top.getByRole('button', { name: /关联|创建|编辑|删除/ })).toHaveCount(0)

  await app.login('13800000006', `/#${list}`)
  for (const name of ['创建角色', '关联应用', '关联员工']) {
    await app.top.getByRole('button', { name }).first().click()
    await says(app, '无权限')
    // Waits until the message is gone. Otherwise the next round could pass on the message of the
    // previous one.
    await expect(app.page.getByText('无权限')).toHaveCount(0)
  }
})

test('users to whom a colleague has given the role meanwhile keep it', async ({ app }) => {
  const users = '/sec/ma/role/custom/user'
  await app.login('13800000001', `/#${list}`)
  await app.card('报销专员').getByText('关联员工').click()
  await app.top.getByRole('button', { name: '林初' }).click()
  const headers = { 'Content-Type': 'application/json', 'X-Token': await app.stored('token') }
  // Plays the colleague: while the page stays open with its older list, a direct request adds one
  // more user to the role.
  const before = await fetch(`${app.server}${users}/list?roleCode=CR1008`, { headers }).then((answer) => answer.json())
  const userPhones = [...before.data.map(({ userPhone }: { userPhone: string }) => userPhone), '13800009999']
  await fetch(`${app.server}${users}/relate`, { method: 'POST', headers, body: JSON.stringify({ roleCode: 'CR1008', userPhones }) })
  await app.tap('确定')
  await says(app, '关联成功')
  // The colleague's request went to the same path, so the last one is taken, which is the app's
  // own.
  const { body } = (await app.requests(`${users}/relate`)).pop()!
  // The earlier users come first, then the colleague's, then the one chosen here. A body built
  // from the list as the page first loaded it would lack the colleague's user.
  expect(body.userPhones).toEqual([...userPhones, expect.any(String)])
})
