import axe from 'axe-core'
import type { App } from './support'

/**
 * Lists obstacles for a hand, an ear or a key on the top page, such as controls whose tap area is below 44 px, tapped elements
 * without a name or a role, elements that keys can't reach, or numbers that are cut off. For every page that a test opens:
 *
 *     expect(await inTheHand(app)).toEqual([])
 *
 * Tap areas are measured only in the visible part of the page: scroll, or open the popup, and call the function again. For a small
 * phone, begin the test file with `test.use({ viewport: { width: 360, height: 640 } })`.
 */
export async function inTheHand(app: App): Promise<string[]> {
  // A transition on a hidden page may never tell that it has finished.
  await app.top.evaluate((page) =>
    Promise.all(
      page
        .getAnimations({ subtree: true })
        .filter(({ effect }) => effect?.getComputedTiming().endTime !== Infinity)
        .map((animation) => animation.finished.catch(() => {})),
    ),
  )
  return [...(await app.page.evaluate(findFaults)), ...(await findWithAxe(app))]
}

async function findWithAxe(app: App): Promise<string[]> {
  if (!(await app.page.evaluate(() => 'axe' in window))) await app.page.evaluate(axe.source)
  return app.page.evaluate(async () => {
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(
      {
        include: '.page-frame:not(.page-frame--hidden)',
        // The kit's wheels are lists of buttons.
        exclude: '.van-picker-column',
      },
      {
        runOnly: ['cat.aria', 'cat.keyboard', 'cat.name-role-value', 'cat.structure'],
        // This rule only makes sense for a whole document.
        rules: { region: { enabled: false } },
        resultTypes: ['violations'],
      },
    )
    return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html.slice(0, 160)}`))
  })
}

/** Checks tap areas, names, access by keys, tabs and numbers. Runs in the page, so the function can't use anything outside itself. */
function findFaults(): string[] {
  const controls =
    'a[href], button, input, select, textarea, [role=button], [role=link], [role=checkbox], [role=radio], [role=switch], [role=tab], [role=slider], [role=option], [role=menuitem]'
  const page = document.querySelector('.page-frame:not(.page-frame--hidden)')!
  const elements = [...page.querySelectorAll<HTMLElement>('*')].filter(
    (element) => element.getClientRects().length && getComputedStyle(element).visibility === 'visible',
  )
  const faults = new Set<string>()

  const nameOf = (element: HTMLElement) =>
    (
      element.getAttribute('aria-label') ||
      document.getElementById(element.getAttribute('aria-labelledby') ?? '')?.innerText ||
      element.getAttribute('alt') ||
      element.innerText ||
      element.title ||
      [...element.querySelectorAll('[alt], [aria-label]')]
        .map((part) => part.getAttribute('alt') || part.getAttribute('aria-label'))
        .join('') ||
      ('labels' in element ? [...(element.labels as NodeListOf<HTMLElement>)].map((label) => label.innerText).join('') : '')
    )
      .trim()
      .replace(/\s+/g, ' ')
  const told = (element: HTMLElement) =>
    `"${nameOf(element).slice(0, 24)}" (${element.tagName.toLowerCase()}.${element.classList[0] ?? ''})`

  /**
   * Returns the nearest area around an element that scrolls up and down; null: there is none. The user can scroll a control into view
   * that is beyond the edges of this area, or under a bar.
   */
  function scrolled(element: Element): Element | null {
    const around = element.parentElement
    const scrolls =
      around &&
      /auto|scroll/.test(getComputedStyle(around).overflowY) &&
      (around.scrollHeight > around.clientHeight + 1 || 'pageScroll' in around.dataset)
    return !around || scrolls ? around : scrolled(around)
  }

  function answersAt(control: HTMLElement, x: number, y: number): boolean {
    const hit = document.elementFromPoint(x, y)
    if (!hit) return true
    const area = scrolled(control)
    if (area && !area.contains(hit)) return true
    for (let bar: Element | null = hit; bar && !bar.contains(control); bar = bar.parentElement) {
      if (getComputedStyle(bar).position === 'fixed') return true
    }
    return (
      control.contains(hit) ||
      Boolean(hit.closest('label')?.contains(control)) ||
      Boolean(hit.closest<HTMLElement>(controls)?.contains(control))
    )
  }

  // The overlay behind a sheet only repeats the sheet's own button for closing.
  for (const control of elements.filter((element) => element.matches(controls) && !element.matches('.van-overlay'))) {
    if (!nameOf(control)) faults.add(`no name: ${told(control)} in ${control.parentElement!.className}`)
    // If a link wraps, its longest line counts.
    const box = [...control.getClientRects()].reduce((longest, line) => (line.width > longest.width ? line : longest))
    const [x, y] = [box.left + box.width / 2, box.top + box.height / 2]
    if (!control.contains(document.elementFromPoint(x, y))) continue
    // The area may lie more to one side, away from a neighbour.
    const reach = (right: number, down: number) => {
      let way = 0
      while (way < 43 && answersAt(control, x + right * (way + 1), y + down * (way + 1))) way++
      return way
    }
    const [width, height] = [reach(-1, 0) + reach(1, 0), reach(0, -1) + reach(0, 1)]
    if (Math.min(width, height) < 42) faults.add(`under 44 px: ${told(control)}, ${width < 42 ? `${width} wide` : `${height} high`}`)
  }

  // The Tab key reaches only one tab of a line, and only one of several exclusive choices; the arrow keys lead to the others. So tabs
  // and radio buttons aren't checked.
  for (const control of elements.filter((element) => element.matches('[role=button], [role=link], [role=checkbox], [role=switch]'))) {
    if (control.tabIndex < 0 && !control.matches('.van-overlay, [aria-disabled=true], [class*="--disabled"]'))
      faults.add(`out of the reach of keys: ${told(control)}`)
  }

  // The text of a name that is cut off reaches beyond its tab. Then the edge of the tab counts.
  const wordsOf = (tab: Element) => {
    const words = document.createRange()
    words.selectNodeContents(tab)
    const [{ left, right }, box] = [words.getBoundingClientRect(), tab.getBoundingClientRect()]
    return { left, right: Math.min(right, box.right), top: box.top }
  }
  for (const tab of elements.filter((element) => element.matches('[role=tab] + [role=tab]'))) {
    const [before, words] = [wordsOf(tab.previousElementSibling!), wordsOf(tab)]
    if (before.top === words.top && words.left - before.right < 3) faults.add(`runs into the tab before it: ${told(tab)}`)
  }

  // Vue keeps an element's listeners on the element.
  const isTapped = (element: HTMLElement) =>
    Object.getOwnPropertySymbols(element).some((key) => key.description === '_vei' && (element as never)[key]['onClick'])
  for (const element of elements.filter(isTapped)) {
    const hasMeaning = element.innerText.trim() || element.matches('img, i, svg')
    // Elements that are hidden from screen readers repeat a control beside them. A card around its buttons does so, too.
    if (hasMeaning && !element.closest(`${controls}, [aria-hidden=true]`) && !element.querySelector(controls))
      faults.add(`tapped, but no control: ${told(element)}`)
  }

  const texts = document.createTreeWalker(page, NodeFilter.SHOW_TEXT)
  while (texts.nextNode()) {
    const text = texts.currentNode as Text
    if (!text.parentElement || !elements.includes(text.parentElement)) continue
    for (const { 0: number, index } of text.data.matchAll(/\d[\d.,:%-]*/g)) {
      const range = document.createRange()
      range.setStart(text, index)
      range.setEnd(text, index + number.length)
      if (isCut(text.parentElement, range.getBoundingClientRect())) faults.add(`cut: ${number} in "${text.data.trim().slice(0, 40)}"`)
    }
  }
  for (const field of elements.filter((element): element is HTMLInputElement => element instanceof HTMLInputElement)) {
    if (/\d/.test(field.value) && field.scrollWidth > field.clientWidth + 1) faults.add(`cut: ${field.value} in the field ${told(field)}`)
  }

  function isCut(start: HTMLElement, number: DOMRect): boolean {
    let [across, down] = [true, true]
    for (let around: HTMLElement | null = start; around && around !== document.body; around = around.parentElement) {
      const style = getComputedStyle(around)
      // A text of several lines that ends early can be read in full elsewhere.
      if (style.webkitLineClamp !== 'none') return false
      const box = around.getBoundingClientRect()
      const ends = style.textOverflow === 'ellipsis' && style.overflowX === 'hidden' && around.scrollWidth > around.clientWidth
      if (ends && number.right > box.right - parseFloat(style.fontSize)) return true
      // Elements that are wholly outside aren't cut: they wait there, as the next picture of a carousel or a folded part.
      if (number.right <= box.left || number.left >= box.right || number.bottom <= box.top || number.top >= box.bottom) return false
      // The user can scroll the number into view.
      across &&= !/auto|scroll/.test(style.overflowX)
      down &&= !/auto|scroll/.test(style.overflowY)
      if (across && style.overflowX === 'hidden' && (number.left < box.left - 1 || number.right > box.right + 1)) return true
      if (down && style.overflowY === 'hidden' && (number.top < box.top - 3 || number.bottom > box.bottom + 3)) return true
    }
    return false
  }

  return [...faults]
}
