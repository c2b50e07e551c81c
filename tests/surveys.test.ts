import { type App, expect, test } from './support'

const folder = 'pages/workspace/survey'

/** A question on the sheet, by words of its title. */
const question = (app: App, title: string) => app.top.locator('.question-card').filter({ hasText: title })

test('a trial goes from the card to its end and back to the list, and sends nothing', async ({ app, page }) => {
  test.slow()
  await app.login(undefined, `/#/${folder}/index`)
  const card = app.card('[满意度调查] 翠湖雅集物业服务满意度调查')
  await card.getByText('更多').click()
  await card.getByText('体验网投').click()

  await app.tap('领取问卷并参与填写')
  await expect(page.getByText('请先阅读并同意《会议公告》')).toBeVisible()
  await app.top.getByText('《翠湖雅集会议公告》').click()
  await expect(app.title).toHaveText('小区公告')
  await app.pressBack()
  await expect(app.top.getByRole('checkbox')).not.toBeChecked()
  await app.top.getByText('我已阅读').click()
  await app.tap('领取问卷并参与填写')

  await expect(app.title).toHaveText('翠湖雅集物业服务满意度调查')
  await app.tap('下一步')
  await expect(page.getByText('【您对目前的物业服务总体是否满意？】为必填')).toBeVisible()
  await expect(question(app, '请说说不满意的地方')).toBeHidden()
  await question(app, '总体是否满意').getByText('不满意', { exact: true }).click()
  await question(app, '请说说不满意的地方').getByRole('textbox').fill('报修三天没有回音')
  await question(app, '打分').getByRole('radio').nth(3).click()
  const people = question(app, '家中常住人口').getByRole('textbox')
  await people.fill('40')
  await people.blur()
  await expect(people).toHaveValue('12')
  await app.tap('下一步')

  await expect(app.title).toHaveText('确认提交')
  await expect(app.top.getByText('报修三天没有回音')).toBeVisible()
  await app.tap('返回修改')
  await people.fill('3')
  await app.tap('下一步')
  await app.tap('确定提交')
  await app.top.getByRole('dialog').getByText('去签名').click()
  await app.sign()
  await app.tap('保存')
  await expect(app.top.getByAltText('签名')).toBeVisible()
  await app.tap('确定提交')
  await expect(app.top.getByText('AG2331')).toBeVisible()

  await app.tap('返回列表')
  await expect.poll(() => app.pages()).toEqual([`${folder}/index`])
  await expect(card).toBeVisible()
  expect((await app.requests('')).filter(({ path }) => /submit|\/oss\//.test(path))).toEqual([])
})
