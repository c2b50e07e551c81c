import createDOMPurify from 'dompurify'
import { isRemoteUrl } from '@/common/utils/imageTools'

const purify = createDOMPurify(window)

/** Styles that a text may set for itself. Positions and margins aren't allowed: with them a text could cover the rest of the page. */
const allowedStyle =
  /^(color|background(-color)?|font(-(size|weight|style|family))?|text-(align|decoration(-line)?|indent)|line-height|letter-spacing|vertical-align|width|max-width|height|border(-(top|right|bottom|left))?(-(color|style|width))?|border-(collapse|radius)|padding(-(top|right|bottom|left))?|list-style(-type)?|white-space)$/

purify.addHook('uponSanitizeAttribute', (_element, attribute) => {
  if (attribute.attrName !== 'style') return
  attribute.attrValue = attribute.attrValue
    .split(';')
    .filter((rule) => allowedStyle.test(rule.split(':')[0].trim().toLowerCase()) && !/url\(|expression|-\d/i.test(rule))
    .join(';')
})

/** Tells whether an address is on the web. "//a.cn/1.png" counts, too: the browser adds the protocol of the page. */
const isWebAddress = (address: string | null) => isRemoteUrl(address?.replace(/^\s*\/\//, 'https://'))
const isMedia = (element: Element) => /^(video|audio)$/i.test(element.tagName)

purify.addHook('uponSanitizeAttribute', (element, attribute) => {
  if (!isMedia(element) && !/^(source|track)$/i.test(element.tagName)) return
  if (['src', 'poster'].includes(attribute.attrName)) attribute.keepAttr = isWebAddress(attribute.attrValue)
})

/** Removes videos and recordings without an address on the web. All others get controls, so that the user can stop them. */
purify.addHook('afterSanitizeAttributes', (element) => {
  if (!isMedia(element)) return
  const sources = [element, ...Array.from(element.querySelectorAll('source'))]
  if (!sources.some((source) => isWebAddress(source.getAttribute('src')))) element.remove()
  else if (!element.hasAttribute('controls')) element.setAttribute('controls', '')
})

interface Written {
  /** Keeps white space as it was typed, also at the beginning and between tags. */
  keepSpaces?: boolean
}

/** Returns formatted text without scripts, event attributes, frames, forms, and addresses that run scripts. */
export function sanitize(html: string, { keepSpaces }: Written = {}): string {
  // Removes line feeds between two tags, which only format the source. Line feeds inside a text stay.
  return purify.sanitize(keepSpaces ? html : html.replace(/>\s*[\r\n]\s*</g, '><').trim(), {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog'],
    FORBID_ATTR: ['id', 'class', 'name', 'tabindex', 'contenteditable', 'autoplay'],
  })
}

/** Returns the cleaned text of an editor, or an empty text if the editor holds only blank lines without formatting. */
export function writtenText(html: string): string {
  const text = sanitize(html)
  return text.replace(/<\/?(p|div|br)>|&nbsp;|\s/g, '') && text
}
