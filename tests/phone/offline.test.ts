import { expect, test } from './support'

for (const [kind, save, count] of [
  ['lift', '存电梯', '电梯1 房屋0 随手拍0'], ['house', '存房屋', '电梯0 房屋1 随手拍0'], ['finding', '存随手拍', '电梯0 房屋0 随手拍1'],
]) {
  test(`a ${kind} recorded without a network survives the end of the process and arrives once, with its photos`, async ({ install }) => {
    const app = await install()
    const { page, phone } = app
    const waiting = () => app.top.getByTestId('waiting')
    await app.login()
    await app.showsHome()
    await app.open('/tests/pages/inspection/records')
    await app.tap('取检查项')
    await expect(page.getByText('检查项已保存')).toBeVisible()
    await phone.setNetwork('none')
    await app.top.getByLabel('描述').fill("轿厢'异响'")
    phone.picks = 2
    await app.top.getByLabel('添加照片').click()
    await page.getByText('从相册选择').click()
    await expect(app.top.getByAltText('照片')).toHaveCount(2)
    await app.tap(save)
    await expect(waiting()).toHaveText(count)

    await phone.kill()
    await phone.setNetwork('wifi')
    await app.start()
    await app.showsHome()
    await app.open('/tests/pages/inspection/records')
    await expect(waiting()).toHaveText(count)
    await app.tap('上传')
    await expect(page.getByText('上传结束，成功1条，失败0条')).toBeVisible()
    await expect(waiting()).toHaveText('电梯0 房屋0 随手拍0')
    expect(await app.requests('/oss/upload')).toHaveLength(2)
    await expect.poll(() => phone.files.names('kept', 'DATA')).toEqual([])
  })
}

test('without a database the houses stay online', async ({ install }) => {
  const app = await install({ missing: ['CapacitorSQLite'] })
  await app.login()
  await app.showsHome()
  await app.open('/pages/workspace/eval/pat/house/preIndex?code=XC3001&id=3001&pointCode=DY0302&title=3幢/2单元')
  await expect(app.top.getByText('101室').first()).toBeVisible()
  await app.tap('切换离线')
  await expect(app.page.getByText('暂不支持切换')).toBeVisible()
  await expect(app.top.getByText('101室').first()).toBeVisible()
})
