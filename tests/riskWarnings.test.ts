/*
 * Follows the way from the home card 风险预警 to the list of meetings at risk and checks its count,
 * the votes still missing, the expansion of a card's topics and the loading of further cards.
 */
import { expect, test } from './support'

test('the home card leads to all meetings at risk; with three topics the last topic shows after a tap on "展开"', async ({ app }) => {
  await app.login()
  await app.top.locator('.card').filter({ hasText: '风险预警' }).getByText('更多').click()
  await expect(app.top.getByRole('heading', { level: 1 })).toHaveText('风险预警(22)')
  const cards = app.top.getByRole('article')
  await expect(cards).toHaveCount(20)
  await expect(cards.first()).toContainText('倒计时：18小时')
  await expect(cards.first()).toContainText('距 66.67% 还差127票')
  // Only votes are missing: this meeting has reached the required area.
  await expect(cards.first().getByText('距 66.67%')).toHaveCount(1)

  const [two, three] = [cards.filter({ hasText: '维修资金分摊方式' }), cards.filter({ hasText: '施工单位' }).first()]
  await expect(two.getByRole('button')).toHaveCount(0)
  await expect(three.getByText('资金分摊')).toHaveCount(0)
  await three.getByText('展开').click()
  await expect(three.getByText('资金分摊')).toBeVisible()
  await expect(app.top.getByText('收起')).toHaveCount(1)

  // The heading counts 22 meetings, but 20 cards show at first. Scrolling the last one into view
  // brings the other two and the closing line.
  await cards.last().scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(22)
  await expect(app.top.getByText('-- 人家是有底线的 --')).toBeVisible()
})
