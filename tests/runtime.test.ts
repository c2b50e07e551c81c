import { expect, test } from './support'

const first = 'tests/pages/runtime/start'

test('a page below keeps what was typed, and hears why it shows again', async ({ app, page }) => {
  await app.login()
  await app.open(first)
  await app.top.getByLabel('备注').fill('三幢')
  await app.top.getByText('下一页').click()
  await expect(app.top.getByRole('heading')).toHaveText('第2页')
  await page.goBack()
  await expect(app.top.getByTestId('log')).toHaveText('show first, hide, show back')
  await expect(app.top.getByLabel('备注')).toHaveValue('三幢')
})
