/*
 * Drives the audit of SMS signatures in a browser, then compares the request bodies with the steps
 * taken. The title shows how many signatures the list holds, so it tells when an audit has taken
 * effect. Both tests depend on the seeded signatures and on what each account may do.
 */
import { expect, test } from './support'

const page = '/pages/workspace/sms/smsSignPage'
const check = '/sms/sign/check/quick'

test('a signature is rejected without a remark, and another approved with a remark; each audit starts empty', async ({
  app,
  page: view,
}) => {
  await app.login('13800000001', `/#${page}`)
  await expect(app.title).toHaveText('短信签名(12)')
  await app.tap('未审核/审核中')
  await expect(app.title).toHaveText('短信签名(4)')

  await app.card('锦绣江南三期').getByText('审核', { exact: true }).click()
  await app.top.getByRole('dialog').getByText('审核拒绝').click()
  await app.top.getByPlaceholder('请输入审核备注').fill('先放着')
  await app.tap('取消')
  await app.card('锦绣江南三期').getByText('审核', { exact: true }).click()
  await expect(app.top.getByPlaceholder('请输入审核备注')).toHaveValue('')
  await app.top.getByRole('dialog').getByText('审核拒绝').click()
  // The refusal leaves the dialog open, so one more tap repeats the audit. That is why signature
  // 8001 appears twice among the sent bodies.
  await app.next({ path: check, code: '2001', msg: '服务繁忙' })
  await app.tap('确认')
  await expect(view.getByText('服务繁忙')).toBeVisible()
  await app.tap('确认')
  await expect(app.title).toHaveText('短信签名(3)')

  await app.card('运河上院业委会').getByText('审核', { exact: true }).click()
  await app.top.getByPlaceholder('请输入审核备注').fill(' 与备案一致 ')
  // The delay keeps the request pending while the second click arrives, yet only one body for 8004
  // may follow. Its remark loses the outer spaces.
  await app.next({ path: check, wait: 300 })
  await app.top.getByRole('button', { name: '确认' }).dblclick()
  await expect(app.title).toHaveText('短信签名(2)')
  await app.tap('未审核/审核中')
  await expect(app.card('运河上院业委会')).toContainText('与备案一致')
  await expect(app.card('锦绣江南三期')).toContainText('审核未通过')

  const sent = (await app.requests(check)).map(({ body }) => body)
  expect(sent).toEqual([
    { signId: 8001, checkStatus: 3, checkDesc: '' },
    { signId: 8001, checkStatus: 3, checkDesc: '' },
    { signId: 8004, checkStatus: 2, checkDesc: '与备案一致' },
  ])
  // The first list request precedes the tap on the filter, hence the status -1.
  const [asked] = await app.requests('/sms/sign/manage/list')
  expect(asked!.query).toEqual({ communityName: '', checkStatus: '-1', page: '1', rows: '20' })
})

test('an operator without the right gets a message, and a user with read access sees no button', async ({ app, page: view }) => {
  await app.login('13800000006', `/#${page}`)
  await app.card('锦绣江南三期').getByText('审核', { exact: true }).click()
  await expect(view.getByText('无权限')).toBeVisible()
  await app.login('13800000007', `/#${page}`)
  await expect(app.card('锦绣江南三期')).toBeVisible()
  await expect(app.top.getByText('审核', { exact: true })).toHaveCount(0)
})
