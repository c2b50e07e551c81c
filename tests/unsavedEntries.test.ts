import { type App, expect, test } from './support'

const question = (app: App, text = '您还未保存是否直接退出？') => app.top.getByRole('dialog').filter({ hasText: text })

const workspace = '/pages/workspace'
/** Address of a form, and a first entry in it. */
const forms: Record<string, [address: string, enter: (app: App) => Promise<unknown>]> = {
  'a work log': [`${workspace}/teamwork/worklog/modules/LogEdit`, (app) => app.top.getByLabel('服务地点').fill('东门')],
  'the description of a questionnaire': [`${workspace}/wj/detail/index?key=WQ2001`, (app) => app.top.getByLabel('描述').fill('新的说明')],
}

for (const [name, [address, enter]] of Object.entries(forms)) {
  test(`the way back asks before it drops ${name}`, async ({ app }) => {
    await app.login()
    await app.open(address)
    await app.allLoaded()
    const route = await app.route()
    await app.pressBack()
    await expect.poll(() => app.route(), 'nothing was entered').not.toBe(route)

    await app.open(address)
    await app.allLoaded()
    await enter(app)
    await app.pressBack()
    await question(app).getByRole('button', { name: '取消' }).click()
    await expect(question(app)).toBeHidden()
    expect(await app.route()).toBe(route)
    await app.tap('返回')
    await question(app).getByRole('button', { name: '直接退出' }).click()
    await expect.poll(() => app.route()).not.toBe(route)
  })
}
