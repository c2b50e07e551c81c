import { settings } from '@/config/settings'
import { navigateTo, onStackChange } from '@/runtime'

export const userServiceProtocol = { url: settings.userServiceAgreement, title: 'Corvane用户服务协议' }
export const privacyProtocol = { url: settings.privacyPolicy, title: 'Corvane隐私协议' }

/**
 * Shows a web page. In a phone package the page opens above the app, in a browser inside the app. On old Androids the user opens the
 * page in the phone's browser.
 */
export function openWebView(address: string, title?: string): void {
  navigateTo('/pages/user/webview/webview', { src: address, title }).catch((error) => console.error('openWebView', error))
}

/** Returns true for the name of a picture. The ending may stand anywhere, as addresses of pictures may have a suffix after it. */
export const isImageFileName = (name: string) => /\.(jpe?g|gif|png|svg|webp|jfif|bmp|dpg)/i.test(name)

/** Visits all nodes depth first, each parent before its children. */
export function walkTree<Node extends object>(nodes: Node[] | null | undefined, childField: keyof Node, visit: (node: Node) => void): void {
  for (const node of nodes ?? []) {
    if (!node) continue
    visit(node)
    walkTree(node[childField] as Node[] | undefined, childField, visit)
  }
}

/** Visits only the nodes without children, from left to right. */
export function walkTreeLeaves<Node extends object>(
  nodes: Node[] | null | undefined,
  childField: keyof Node,
  visit: (node: Node) => void,
): void {
  for (const node of nodes ?? []) {
    const children = node[childField] as Node[] | null | undefined
    if (children?.length) walkTreeLeaves(children, childField, visit)
    else visit(node)
  }
}

const digits = '零一二三四五六七八九'
const places = ['', '十', '百', '千']

/** Returns a number in Chinese characters, for instance for topics: 1 "一", 12 "十二", 205 "二百零五". */
export function toChineseNumeral(value: number): string {
  if (value < 1 || value > 9999) return String(value)
  const text = [...String(value)].map((digit, index, all) =>
    digit === '0' ? '零' : digits[Number(digit)] + places[all.length - 1 - index],
  )
  return text.join('').replace(/零+/g, '零').replace(/零$/, '').replace(/^一十/, '十')
}

const guardMs = 3000
const tapped = new Map<string, number>()
// Different pages use the same keys: a tap on one page must not block a button of the next page.
onStackChange(() => tapped.clear())

/**
 * Runs the action, and ignores further taps with the same key for 3 s, however long the action takes. The key is free again at once if
 * the action throws or another page shows.
 */
export function $noMultipleClick<Values extends unknown[]>(key: string, action: (...values: Values) => unknown, ...values: Values): void {
  const now = Date.now()
  if (now - (tapped.get(key) ?? -guardMs) < guardMs) return console.info('请勿重复点击')
  tapped.set(key, now)
  try {
    action(...values)
  } catch (error) {
    console.error(error)
    tapped.delete(key)
  }
}
