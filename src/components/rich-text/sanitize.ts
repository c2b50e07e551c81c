import createDOMPurify from 'dompurify'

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

interface Written {
  /** White space is meant as it was typed, also at the beginning and between tags. */
  keepSpaces?: boolean
}

/** Formatted text without scripts, event attributes, frames, forms, and addresses that run something. */
export function sanitize(html: string, { keepSpaces }: Written = {}): string {
  // Between two tags a line feed only sets the source; inside a text it is meant.
  return purify.sanitize(keepSpaces ? html : html.replace(/>\s*[\r\n]\s*</g, '><').trim(), {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select', 'dialog', 'video', 'audio'],
    FORBID_ATTR: ['id', 'class', 'name', 'tabindex', 'contenteditable'],
  })
}

/** What was written into an editor, cleaned; an editor without a word or picture gives an empty text. */
export function writtenText(html: string): string {
  const text = sanitize(html)
  return text.replace(/<\/?(p|div|br)>|&nbsp;|\s/g, '') && text
}
