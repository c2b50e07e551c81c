import { type App, expect, test } from './support'

const page = 'tests/pages/inspection/records'
const picture = (name: string) => ({ name, mimeType: 'image/svg+xml', buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><rect width="9" height="9"/></svg>') })

async function open(app: App) {
  await app.login()
  await app.open(page)
  await expect(app.top.getByTestId('database')).toHaveText('true')
}

test('first', async ({ app, page }) => {
  page.on('console', (m) => console.log(m.text()))
  page.on('pageerror', (m) => console.log(m))
  await open(app)
  await app.tap('取检查项')
  await app.top.getByLabel('描述').fill('第一条')
  await app.top.getByLabel('添加照片').click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('从相册选择').click()
  await (await chooser).setFiles([picture('一.svg'), picture('二.svg')])
  await expect(app.top.locator('.photo-grid__tile')).toHaveCount(2)
  await app.tap('存电梯')
  await expect(app.top.getByTestId('waiting')).toHaveText('电梯1 房屋0 随手拍0')
  await open(app)
  await expect(app.top.getByTestId('waiting')).toHaveText('电梯1 房屋0 随手拍0')
  await page.screenshot({ path: '/tmp/eng1.png' })
  await app.tap('上传')
  await expect(page.getByText('成功1条，失败0条')).toBeVisible()
  await expect(app.top.getByTestId('waiting')).toHaveText('电梯0 房屋0 随手拍0')
})
