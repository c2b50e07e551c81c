import { type App, expect } from './support'

/** Fills in a place: the district, then the street with its neighbourhood. */
export async function choosePlace(app: App) {
  await app.top.getByText('所在省市').click()
  await app.top.getByText('西湖区').click()
  await app.tap('确定')
  await app.top.getByText('街道社区').click()
  await app.top.getByText('文新街道').click()
  await expect(app.top.getByText('骆家庄社区')).toBeVisible()
  await app.tap('确定')
}
