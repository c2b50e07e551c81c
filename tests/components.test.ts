/*
 * Drives the shared controls (paged list, clamped text, floating buttons, tabs, sheets, number
 * fields) in a real browser and checks what a user would see. Most tests open small demo pages
 * under /tests/pages/components; the tests for keys and sheets use pages of the app itself. A test
 * first starts the app or logs in, then opens its page, then acts through locators below app.top.
 * Where the page changes only after a delay, the check polls or waits for a visible result before
 * the next action. Layout checks measure boxes inside the browser, because wrong positions don't
 * show in the text.
 */
import { inTheHand } from './inTheHand'
import { expect, test } from './support'

const listPage = '/tests/pages/components/list'

test('a long list loads page by page while scrolling, and repeats the request for a failed page', async ({ app }) => {
  await app.start()
  await app.open(listPage)
  const cards = app.top.locator('.card')
  await expect(cards).toHaveCount(20)
  await expect(app.top.getByRole('heading', { name: '小区管理(1200)' })).toBeVisible()
  await cards.last().scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(40)

  // This button restarts the list at 20 cards. The second page still loads, and the failure comes
  // with the third, so the 40 loaded cards must stay.
  await app.top.getByRole('button', { name: '下一页失败' }).click()
  await expect(cards).toHaveCount(20)
  await cards.last().scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(40)
  await cards.last().scrollIntoViewIfNeeded()
  await expect(app.top.getByText('加载失败')).toBeVisible()
  await expect(cards).toHaveCount(40)
  // The last card is already in view, so scrolling to it again would do nothing. A wheel turn with
  // the pointer over the list gives a real scroll, which must repeat the failed request and bring
  // 60 cards.
  await app.page.mouse.move(200, 400)
  await app.page.mouse.wheel(0, 100)
  await expect(cards).toHaveCount(60)
})

test('rows outside the visible part move no other rows, also on a phone that was turned', async ({ app, page }) => {
  await app.start()
  // As on an iPhone: the browser doesn't correct the scroll position.
  await page.addStyleTag({ content: '* { overflow-anchor: none !important }' })
  await app.open(listPage)
  const cards = app.top.locator('.card')
  await expect(cards).toHaveCount(20)
  // Loads 100 cards, so that many rows lie far outside the visible part when the measuring starts.
  for (const count of [40, 60, 80, 100]) {
    await cards.last().scrollIntoViewIfNeeded()
    await expect(cards).toHaveCount(count)
  }
  for (const [width, height] of [
    [390, 844],
    [844, 390],
  ]) {
    await page.setViewportSize({ width, height })
    const moves = await cards.evaluateAll(async (all) => {
      const scrolls = all[0].closest('[data-page-scroll]')!
      // The distance from the window plus the scrolled distance gives a place within the content
      // that scrolling alone doesn't change: 300 + 1200 and 200 + 1300 are both 1500. A difference
      // therefore means that rows above changed their height.
      const placeOf = (card: Element) => Math.round(card.getBoundingClientRect().top + scrolls.scrollTop)
      const drawn = async () => {
        // The timeout inside the frame callback resolves after that frame's callbacks have run.
        // Five rounds give rows that have just come into view time to be laid out and to settle.
        for (let frame = 0; frame < 5; frame++) await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))
      }
      const seen: number[] = []
      // Goes upwards from the last card in steps of six: 99, 93 and so on down to 3 for 100 cards.
      // Going up brings rows into view above the measured card, where a wrong height would push
      // it.
      for (let last = all.length - 1; last >= 0; last -= 6) {
        all[last].scrollIntoView()
        // The first jump to the end may still shift things after the window changed its size, so
        // it settles before the first measurement.
        if (last === all.length - 1) await drawn()
        const before = placeOf(all[last])
        await drawn()
        seen.push(placeOf(all[last]) - before)
      }
      // Drops the zeros, so a failure lists just the distances by which cards moved.
      return seen.filter(Boolean)
    })
    expect(moves).toEqual([])
  }
  // Without skipped rows the measurements above would pass without proving anything, so this makes
  // sure that rows are in fact skipped.
  expect(await app.top.locator('[style*="content-visibility: auto"]').count()).toBeGreaterThan(2)
})

test("a failed first page can be loaded again, and doesn't show as an empty list", async ({ app }) => {
  await app.start()
  await app.open(listPage)
  await app.top.getByRole('button', { name: '首页失败' }).click()
  await expect(app.top.getByText('网络异常，请检查网络后重试')).toBeVisible()
  // Checked after the error message is visible, so the missing empty-list text can't be explained
  // by a request that is still running.
  await expect(app.top.getByText('暂无数据')).toHaveCount(0)
  await app.top.getByRole('button', { name: '重新加载' }).click()
  await expect(app.top.locator('.card')).toHaveCount(20)
})

test('a clamped text can be unfolded only where text is hidden, also in a popup that opens later', async ({ app }) => {
  await app.start()
  await app.open('/tests/pages/components/texts')
  await expect(app.top.getByTestId('long').getByText('...展开')).toBeVisible()
  await expect(app.top.getByTestId('short').getByText('...展开')).toHaveCount(0)
  const cut = await app.top.getByTestId('long').evaluate((card) => {
    const button = card.querySelector('button')!.getBoundingClientRect()
    const texts = document.createTreeWalker(card, NodeFilter.SHOW_TEXT)
    // Skips empty text nodes and stops at the first one with content, which currentNode then
    // holds.
    while (!texts.nextNode()?.textContent);
    const text = texts.currentNode
    // A range around a single character gives the box of that character. One counts as covered if
    // it reaches past the left edge of the button and overlaps it vertically by more than 4
    // pixels, so with a button top of 100 a character ending at 104 belongs to the line above.
    return Array.from(text.textContent!, (_character, place) => {
      const range = document.createRange()
      range.setStart(text, place)
      range.setEnd(text, place + 1)
      return range.getBoundingClientRect()
    }).filter(({ right, top, bottom }) => right > button.left && top < button.bottom && bottom > button.top + 4).length
  })
  expect(cut, 'characters below the button').toBe(0)
  await app.top.getByTestId('long').getByText('...展开').click()
  await app.top.getByTestId('long').getByText('收起').click()
  await expect(app.top.getByTestId('long').getByText('...展开')).toBeVisible()
  await app.top.getByRole('button', { name: '说明' }).click()
  await expect(app.top.getByTestId('popup').getByText('...展开')).toBeVisible()
})

test("a button over the page moves to the side to which the finger drags it, and the drag doesn't tap it", async ({ app, page }) => {
  await app.start()
  await app.open('/tests/pages/components/buttons')
  const placeOf = async (name: string) => (await app.top.getByRole('button', { name }).boundingBox())!
  // Grips the button at its centre, so x and y say where the centre is at release. The steps in
  // between send several move events, as a finger does.
  async function drag(name: string, x: number, y: number) {
    const { x: left, y: top, width, height } = await placeOf(name)
    await page.mouse.move(left + width / 2, top + height / 2)
    await page.mouse.down()
    await page.mouse.move(x, y, { steps: 4 })
    await page.mouse.up()
  }
  expect(await placeOf('蓝牙')).toMatchObject({ x: 330, y: 150 })
  await drag('蓝牙', 100, 400)
  // The centre was released at y 400 and the button is 50 high, so its top is at 375. From x 100
  // the left side is nearer, and polling waits until it has arrived there.
  await expect.poll(() => placeOf('蓝牙')).toMatchObject({ x: 0, y: 375 })
  // This button keeps its distance from the edges.
  await drag('话术', 150, 5)
  await expect.poll(() => placeOf('话术')).toMatchObject({ x: 10, y: expect.closeTo(60, 0) })
  // Two drags have ended by now, and neither may count as a tap. The two taps that follow must
  // then give exactly 2.
  await expect(app.top.getByText('点击 0 次')).toBeVisible()
  await app.tap('话术')
  await app.tap('蓝牙')
  await expect(app.top.getByText('点击 2 次')).toBeVisible()

  // A turned phone has less room. Turned back, both buttons return to their places.
  await page.setViewportSize({ width: 844, height: 390 })
  // A top of 375 plus a height of 50 would end at 425, below a window 390 high, so the button has
  // to move up. That temporary place must not replace the chosen one, which the checks after
  // turning back prove.
  for (const name of ['蓝牙', '话术']) await expect(app.top.getByRole('button', { name })).toBeInViewport({ ratio: 1 })
  await page.setViewportSize({ width: 390, height: 844 })
  await expect.poll(() => placeOf('蓝牙')).toMatchObject({ x: 0, y: 375 })
  await expect.poll(() => placeOf('话术')).toMatchObject({ x: 10, y: expect.closeTo(60, 0) })
})

test('keys operate the same controls as a finger', async ({ app, page }) => {
  await app.login('13800000001', '/#/pages/workspace/vote/index/index')
  const tab = (name: string) => app.top.getByRole('tab', { name })
  await expect(app.top.getByRole('link').first()).toBeVisible()
  const chosen = app.top.getByRole('tab', { selected: true })
  // The locator finds whichever tab is selected at the moment of use, so the name of the first one
  // is kept before the arrow key changes the selection.
  const first = await chosen.innerText()
  await chosen.focus()
  await page.keyboard.press('ArrowRight')
  await expect(tab(first)).toHaveAttribute('aria-selected', 'false')
  await page.keyboard.press('ArrowLeft')
  await expect(tab(first)).toHaveAttribute('aria-selected', 'true')

  await app.top.getByRole('link').first().focus()
  await page.keyboard.press('Enter')
  await expect.poll(() => app.route()).toBe('pages/workspace/vote/detail/index')
})

test('each sheet has an accessible name', async ({ app }) => {
  await app.login()
  const dialog = app.top.getByRole('dialog')
  for (const [page, opens] of [
    ['/pages/workspace/manage/community/modifyCommunity', '选择地区'],
    ['/pages/user/settle/settlePage?type=tolva', '添加照片'],
  ]) {
    await app.open(page!)
    await app.top.getByRole('button', { name: opens }).first().click()
    // The pattern matches any name that isn't empty; its wording doesn't matter here.
    await expect(dialog).toHaveAccessibleName(/./)
    expect(await inTheHand(app)).toEqual([])
  }
})

test('a score can be typed in full, stays within its limits and then shows its decimals', async ({ app, page }) => {
  await app.start()
  await app.open('/tests/pages/components/score')
  const field = app.top.getByRole('textbox', { name: '得分' })
  // Reads the score that the page has received, which can differ from the text in the field while
  // someone is typing.
  const says = (score: string) => expect(app.top.getByText(`当前 ${score} 分`)).toBeVisible()
  await expect(field).toHaveValue('1.00')
  await field.fill('')
  await field.pressSequentially('15')
  await says('15')
  // The field keeps the characters as typed, while the score is already rounded to two decimals.
  // The >> button then adds 0.5 to the rounded 15.35.
  await field.pressSequentially('.346')
  await expect(field).toHaveValue('15.346')
  await says('15.35')
  await app.tap('>>')
  await says('15.85')
  await expect(field).toHaveValue('15.85')
  await field.fill('150')
  await says('20')
  await expect(field).toHaveValue('20')
  await app.tap('>')
  await says('20')
  // An emptied field gets the last score back when it loses the focus, now with two decimals.
  await field.fill('')
  await page.keyboard.press('Tab')
  await expect(field).toHaveValue('20.00')
})

test('typing replaces a selected number, and another tap sets the cursor', async ({ app, page }) => {
  await app.start()
  await app.open('/tests/pages/components/score')
  const field = app.top.getByRole('textbox', { name: '得分' })
  const selected = () => field.evaluate((input: HTMLInputElement) => input.value.slice(input.selectionStart!, input.selectionEnd!))
  // iPhones set the cursor after the tap.
  await field.evaluate((input: HTMLInputElement) => {
    const setCursor = () => {
      input.setSelectionRange(2, 2)
      input.dataset.cursor = ''
    }
    // Runs after the tap has been handled and so undoes a selection made during the click. The
    // data attribute shows that this has happened, so the check below can't pass on an earlier
    // selection.
    input.addEventListener('click', () => setTimeout(setCursor), { once: true })
  })
  await field.tap()
  await expect(field).toHaveAttribute('data-cursor')
  await expect.poll(selected).toBe('1.00')
  await page.keyboard.type('8')
  await expect(app.top.getByText('当前 8 分')).toBeVisible()
  await field.tap()
  await page.keyboard.type('.5')
  // The second tap puts the cursor before or after the 8, and both are fine. A number selected
  // again would have left just .5.
  await expect(field).toHaveValue(/^(8\.5|\.58)$/)

  // The app goes to the background and returns.
  const typed = await field.inputValue()
  // These events reach the handlers without moving the real focus. The number must not be selected
  // then, whereas really leaving with Shift+Tab and coming back selects it, so 12 replaces it.
  await field.dispatchEvent('blur')
  await field.dispatchEvent('focus')
  expect(await selected()).toBe('')
  await expect(field).toHaveValue(typed)
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Tab')
  await page.keyboard.type('12')
  await expect(app.top.getByText('当前 12 分')).toBeVisible()
})

test('a tap selects the whole number again after an immediate second tap, and after the keyboard was closed', async ({ app, page }) => {
  // Must come before the app starts, so that its timers run on the controlled clock.
  await page.clock.install()
  await app.start()
  await app.open('/tests/pages/components/score')
  const field = app.top.getByRole('textbox', { name: '得分' })
  const { width: fieldWidth } = (await field.boundingBox())!
  let isLeft = true
  const tap = async (selected: string) => {
    // Two taps at the same place would be a double tap, which selects a word.
    isLeft = !isLeft
    await field.click({ position: { x: isLeft ? 4 : fieldWidth - 4, y: 20 } })
    await page.clock.runFor(200)
    expect(await field.evaluate((input: HTMLInputElement) => input.value.slice(input.selectionStart!, input.selectionEnd!))).toBe(selected)
  }
  const { width, height } = page.viewportSize()!
  async function moveKeyboard(newHeight: number) {
    // Listens before the size changes, since the event could otherwise pass unnoticed.
    const resized = page.evaluate(() => new Promise((resolve) => visualViewport!.addEventListener('resize', resolve, { once: true })))
    await page.setViewportSize({ width, height: newHeight })
    await resized
  }

  await tap('1.00')
  await tap('1.00')
  // After this pause a tap no longer selects the number but sets the cursor. Leaving the field
  // starts over, and typing ends the selecting at once, without a pause.
  await page.clock.runFor(1500)
  await tap('')
  await page.keyboard.press('Shift+Tab')
  await tap('1.00')
  await page.keyboard.type('8')
  await tap('')

  await moveKeyboard(height - 300)
  await tap('')
  // The keyboard hides its row of suggestions.
  await moveKeyboard(height - 250)
  await tap('')
  // Back at full height the keyboard counts as closed, so a tap selects again although the field
  // never lost the focus. The change of 50 pixels before it must not count as closing.
  await moveKeyboard(height)
  await tap('8')
  await tap('8')
  await page.keyboard.type('12')
  await tap('')
  await expect(app.top.getByText('当前 12 分')).toBeVisible()
})

test('number fields accept the characters of Chinese keyboards and numbers copied from call lists', async ({ app, page }) => {
  await app.start()
  await app.open('/tests/pages/components/score')
  const keyboard = await page.context().newCDPSession(page)
  await app.top.getByRole('textbox', { name: '得分' }).tap()
  // An unfinished composition must stay as it is in the field. Only the committed text is
  // converted, with full-width digits and the Chinese full stop becoming 12.5.
  await keyboard.send('Input.imeSetComposition', { text: '１２。', selectionStart: 3, selectionEnd: 3 })
  await expect(app.top.getByRole('textbox', { name: '得分' })).toHaveValue('１２。')
  await page.keyboard.insertText('１２。５')
  await expect(app.top.getByText('当前 12.5 分')).toBeVisible()

  await app.open('/tests/pages/components/form')
  const phone = app.top.getByRole('textbox', { name: '联系电话' })
  await phone.fill('')
  // The number is wrapped in invisible direction marks, which must go together with the spaces.
  // Two complete numbers keep the space between them, as the next case shows.
  await page.keyboard.insertText('\u202d138 0000 6027\u202c')
  await expect(phone).toHaveValue('13800006027')
  await phone.fill('')
  await page.keyboard.insertText('13800006027 13900005120')
  await expect(phone).toHaveValue('13800006027 13900005120')
})

// The third column arrives in one piece, like pasted text, and the fourth key by key. On ios a
// typed comma is the decimal sign, but a second one is dropped, as is one after an existing point.
// In inserted text it separates thousands, so 1,234 followed by a typed ,5 gives 1234.5. A field
// for whole numbers drops it, and so does android.
for (const [phone, name, inserted, typed, shown] of [
  ['ios', '物业总建筑面积', '', '88,50', '88.50'],
  ['ios', '物业总建筑面积', '', '1,5,0', '1.50'],
  ['ios', '物业总建筑面积', '1,234.50', ',', '1234.50'],
  ['ios', '物业总建筑面积', '1,234', ',5', '1234.5'],
  ['ios', '高层', '', '1,5', '15'],
  ['android', '物业总建筑面积', '', '1,234.50', '1234.50'],
]) {
  test(`a comma in "${inserted}${typed}" becomes ${shown} in ${name} (${phone})`, async ({ app, page }) => {
    await app.start(`/?phone=${phone}`)
    await app.open('/tests/pages/components/form')
    const field = app.top.getByRole('textbox', { name })
    await field.fill('')
    await page.keyboard.insertText(inserted)
    await page.keyboard.type(typed)
    await expect(field).toHaveValue(shown)
  })
}
