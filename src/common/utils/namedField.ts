const asking = /^请(?!先?等待).*(输入|选择|填写|完善|上传|设置)|不能为空$|必填$/
const askingForText = /输入|填写|完善/
const wordsOfAsking = /[请先您的【】*：]|再次|至少|输入|选择|填写|完善|上传|不能为空|为?必填/g

/**
 * Returns the position of the field for which a text such as "请选择日程类型" asks; -1 if there is none. Fields whose whole name
 * stands in the text come first, then the field that shares the longest run of characters with the text. If several fields match
 * equally well, the first empty field is taken.
 */
export function fieldNamedIn(request: string, names: string[], isEmpty: (place: number) => boolean = () => false): number {
  const [wanted, ...offered] = [request, ...names].map((text) => text.replace(wordsOfAsking, ''))
  const likeness = offered.map((name) => {
    const shared = longestSharedRun(name, wanted!)
    return shared < 2 ? 0 : shared === name.length ? shared + wanted!.length : shared
  })
  const best = Math.max(0, ...likeness)
  if (!best) return -1
  const alike = names.map((_name, place) => place).filter((place) => likeness[place] === best)
  return alike.find(isEmpty) ?? alike[0]
}

function longestSharedRun(one: string, other: string): number {
  let longest = 0
  for (let start = 0; start + longest < one.length; start++) {
    while (start + longest < one.length && other.includes(one.slice(start, start + longest + 1))) longest++
  }
  return longest
}

const isDrawn = (element: HTMLElement) => element.offsetParent !== null

/** Returns true if an element is neither scrolled away nor covered by a bar. */
function isInView(element: Element): boolean {
  const { left, top, height } = element.getBoundingClientRect()
  return element.contains(document.elementFromPoint(left + 1, top + height / 2))
}

/**
 * Scrolls to the field for which a text asks, on the top page or on the sheet above it. Headings of fields are found by the
 * attribute `data-names-field` or as cell titles. If the text names no field but asks for typed text, scrolls to the first empty
 * text field.
 */
export function showFieldAskedFor(request: string): void {
  const page = asking.test(request) && document.querySelector('.page-frame:not(.page-frame--hidden)')
  if (!page) return
  const form = Array.from(page.querySelectorAll<HTMLElement>('.van-popup')).filter(isDrawn).pop() ?? page
  const headings = Array.from(form.querySelectorAll<HTMLElement>('[data-names-field], .van-cell__title')).filter(isDrawn)
  const named =
    headings[
      fieldNamedIn(
        request,
        headings.map(({ textContent }) => textContent ?? ''),
        (place) => headings[place].dataset.namesField === 'empty',
      )
    ]
  const field = named ?? (askingForText.test(request) ? form.querySelector('.form-row :placeholder-shown') : undefined)
  if (field && !isInView(field)) field.scrollIntoView({ block: 'center' })
}
