/*
 * Follows a sign-up for an election of candidates from the home card through the activity list to
 * the records, where it is decided or deleted. The steps of the first test build on each other, so
 * a changed filter or count affects what follows. The other tests open the records directly and
 * check the rights of two users and the state shown in the detail. Answers prepared with
 * `app.next` have to be in place before the tap that requests them.
 */
import { type App, expect, test } from './support'

const folder = 'pages/workspace/ywh'
const page1 = '/wj/app/candidate/project/page'
const audit = '/wj/candidate/sign/status/modify'

/**
 * The card is found by its heading, so a name that occurs elsewhere in a card doesn't match.
 */
const signUp = (app: App, name: string) => app.top.locator('.card').filter({ has: app.page.getByRole('heading', { name }) })

test("a candidate's sign-up leads from the home card to the decision", async ({ app, page }) => {
  test.slow()
  await app.login()
  await app.top.locator('.ywh-sign').getByText('更多').click()
  await expect(app.title).toHaveText('活动列表(12)')
  // Comparing the whole list also proves that the page was requested once.
  expect((await app.requests(page1)).map(({ body }) => body)).toEqual([{ communityId: null, title: '', pageNo: 1, pageSize: 20 }])
  await app.tap('筛选')
  await app.top.getByText('状态', { exact: true }).click()
  await app.tap('进行中')
  await app.tap('确定')
  await expect(app.title).toHaveText('活动列表(1)')
  await expect(app.top.getByRole('button', { name: '筛选' }).locator('.i-ph-funnel-fill')).toBeVisible()
  await app.tap('报名记录')

  await expect(app.title).toHaveText('报名记录(24)')
  await signUp(app, '沈嘉宁').getByText('详情').click()
  await expect(app.top.getByText('把每一笔公共收益晒在阳光下')).toBeVisible()
  await expect(app.top.getByText('待审核')).toBeVisible()
  await app.pressBack()

  // The exact match leaves out longer texts that contain the word, such as the state 待审核.
  await signUp(app, '沈嘉宁').getByText('审核', { exact: true }).click()
  const dialog = app.top.getByRole('dialog').filter({ hasText: '报名审核' })
  await expect(dialog).toContainText('沈嘉宁13800006027')
  await dialog.getByText('确认').click()
  await expect(page.getByText('请选择候选人状态')).toBeVisible()
  await dialog.getByText('预备候选人').click()
  await dialog.getByRole('textbox', { name: '备注' }).fill('  材料齐全 ')
  // After this refusal the dialog must keep the choice and the note, because the next tap on 确认
  // succeeds without new input.
  await app.next({ path: audit, code: '9999', msg: '服务繁忙' })
  await dialog.getByText('确认').click()
  await expect(page.getByText('服务繁忙')).toBeVisible()
  await dialog.getByText('确认').click()
  await expect(page.getByText('操作成功')).toBeVisible()
  // A single tap decides the next sign-up, however soon the tap follows.
  await signUp(app, '欧阳文博').getByText('审核', { exact: true }).click()
  await dialog.getByText('未通过').click()
  await dialog.getByText('确认').click()
  await expect(signUp(app, '欧阳文博').locator('.state-tag')).toHaveText('未通过')
  await expect(signUp(app, '欧阳文博')).toContainText('执业律师，愿意负责合同审查')
  await expect(signUp(app, '沈嘉宁')).toContainText('材料齐全')
  await expect(signUp(app, '沈嘉宁').locator('.state-tag')).toHaveText('预备候选人')

  await app.top.locator('.state-chips').getByText('未通过').click()
  await signUp(app, '傅清和').getByText('删除').click()
  await expect(app.top.getByText('确定要删除【傅清和】的报名记录吗？')).toBeVisible()
  await app.top.getByRole('dialog').getByText('删除', { exact: true }).click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(signUp(app, '傅清和')).toHaveCount(0)
  await app.pressBack()
  // The deletion lowers the 24 records to 23, and the pages below must show this when the user
  // returns.
  await expect(app.top.getByText('已报名：23人')).toBeVisible()
  await app.pressBack()
  await expect(app.top.locator('.ywh-sign')).toContainText('23 人')
})

test('a user without the right sees no buttons for a decision, and a refusal shows its reason', async ({ app, page }) => {
  await app.login('13800000006', `/#/${folder}/record?code=CP1001`)
  await signUp(app, '沈嘉宁').getByText('审核', { exact: true }).click()
  await expect(page.getByText('无权限')).toBeVisible()
  await app.login('13800000007', `/#/${folder}/record?code=CP1001`)
  // A list with one text requires exactly one button on the card.
  await expect(signUp(app, '沈嘉宁').getByRole('button')).toHaveText(['详情'])
})

test('the detail of a candidate shows the state of the sign-up, also if its code is a number', async ({ app }) => {
  const candidate = { code: 5001, name: '沈嘉宁', status: 2, statusMsg: '预备候选人' }
  await app.login()
  await app.next({ path: '/wj/candidate/sign/page', body: { code: '0000', data: { data: [candidate], totalCount: 1 } } })
  // This answer carries no state, so the state in the detail has to come from the record that was
  // tapped.
  await app.next({ path: '/wj/candidate/sign/detail', body: { code: '0000', data: { name: candidate.name } } })
  await app.open(`/${folder}/record?code=CP1001`)
  await signUp(app, candidate.name).getByText('详情').click()
  await expect(app.title).toHaveText('候选人信息')
  await expect(app.top.locator('.state-tag')).toHaveText('预备候选人')
})
