import createDOMPurify from 'dompurify'
import { isRemoteUrl } from '@/common/utils/imageTools'

const purify = createDOMPurify(window)

/** What a text may say about its own looks; nothing that places it or reaches beyond it. */
const allowedStyle =
  /^(color|background(-color)?|font(-(size|weight|style|family))?|text-(align|decoration(-line)?|indent)|line-height|letter-spacing|vertical-align|width|max-width|height|border(-(top|right|bottom|left))?(-(color|style|width))?|border-(collapse|radius)|padding(-(top|right|bottom|left))?|list-style(-type)?|white-space)$/

purify.addHook('uponSanitizeAttribute', (_element, attribute) => {
  if (attribute.attrName !== 'style') return
  attribute.attrValue = attribute.attrValue
    .split(';')
    .filter((rule) => allowedStyle.test(rule.split(':')[0].trim().toLowerCase()) && !/url\(|expression|-\d/i.test(rule))
    .join(';')
})

/** Also one that takes the protocol of its page. */
const isWebAddress = (address: string | null) => isRemoteUrl(address?.replace(/^\s*\/\//, 'https://'))
const isMedia = (element: Element) => /^(video|audio)$/i.test(element.tagName)

purify.addHook('uponSanitizeAttribute', (element, attribute) => {
  if (!isMedia(element) && !/^(source|track)$/i.test(element.tagName)) return
  if (['src', 'poster'].includes(attribute.attrName)) attribute.keepAttr = isWebAddress(attribute.attrValue)
})

/** A video or recording never plays by itself, and always has something to stop it with. */
purify.addHook('afterSanitizeAttributes', (element) => {
  if (!isMedia(element)) return
  const sources = [element, ...Array.from(element.querySelectorAll('source'))]
  if (!sources.some((source) => isWebAddress(source.getAttribute('src')))) element.remove()
  else if (!element.hasAttribute('controls')) element.setAttribute('controls', '')
})

interface Written {
  /** White space is meant as it was typed, also at the beginning and between tags. */
  keepSpaces?: boolean
}

/** Formatted text without scripts, event attributes, frames, forms, and addresses that run something. */
export function sanitize(html: string, { keepSpaces }: Written = {}): string {
  // Between two tags a line feed only sets the source; inside a text it is meant.
  return purify.sanitize(keepSpaces ? html : html.replace(/>\s*[\r\n]\s*</g, '><').trim(), {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog'],
    FORBID_ATTR: ['id', 'class', 'name', 'tabindex', 'contenteditable', 'autoplay'],
  })
}

/** What was written into an editor, cleaned; an editor without a word or picture gives an empty text. */
export function writtenText(html: string): string {
  const text = sanitize(html)
  return text.replace(/<\/?(p|div|br)>|&nbsp;|\s/g, '') && text
}
