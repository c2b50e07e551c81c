import { icons as set } from '@iconify-json/ph'
import opentype from 'opentype.js'
import svgpath from 'svgpath'
import type { CSSEntries, CSSEntriesInput, Preset } from 'unocss'
import { compress } from 'woff2-encoder'

const places = new Map(Object.keys(set.icons).map((name, place) => [name, place]))
const grid = 256
const em = 4 * grid

/** Returns the character of an icon by its place in the set. Unicode leaves these characters free for private use. */
const characterOf = (place: number) => 0xf0000 + place

function outline(drawing: string) {
  const path = new opentype.Path()
  const shapes = Array.from(drawing.matchAll(/ d="([^"]+)"/g), ([, shape]) => shape).join('')
  svgpath(shapes)
    .abs()
    .unshort()
    .unarc()
    .matrix([em / grid, 0, 0, -em / grid, 0, em])
    .iterate((part, _, x, y) => {
      if (part[0] === 'M') path.moveTo(part[1], part[2])
      else if (part[0] === 'L') path.lineTo(part[1], part[2])
      else if (part[0] === 'H') path.lineTo(part[1], y)
      else if (part[0] === 'V') path.lineTo(x, part[1])
      else if (part[0] === 'C') path.curveTo(part[1], part[2], part[3], part[4], part[5], part[6])
      else if (part[0] === 'Q') path.quadTo(part[1], part[2], part[3], part[4])
      else path.close()
    })
  return path
}

/**
 * Returns a font with these icons as Base64 text. The format of the font keeps the curves as they were drawn. With TrueType, a browser
 * would move their edges onto whole pixels.
 */
async function fontOf(names: string[]) {
  const glyphs = names.map((icon) => {
    const unicode = characterOf(places.get(icon)!)
    // Separate names would only make the font larger.
    return new opentype.Glyph({ name: 'icon', unicode, advanceWidth: em, path: outline(set.icons[icon].body) })
  })
  const missing = new opentype.Glyph({ name: '.notdef', advanceWidth: em, path: new opentype.Path() })
  const font = new opentype.Font({
    familyName: 'icons',
    styleName: 'Regular',
    unitsPerEm: em,
    ascender: em,
    descender: 0,
    glyphs: [missing, ...glyphs],
  })
  const file = Buffer.from(font.toArrayBuffer())
  // Removes the time of creation, so that the same icons always make the same file.
  const head = file.readUInt32BE(file.indexOf('head') + 8)
  file.fill(0, head + 20, head + 36)
  return Buffer.from(await compress(file)).toString('base64')
}

/**
 * Defines the classes `i-ph-…` for the icons of the set. The classes use a font with only the icons that the app needs. If each icon
 * was a picture, the browser would have to create a separate document for each picture that it draws for the first time.
 */
export function iconFont(): Preset {
  const used = new Set<string>()
  let made = { names: '', css: '' }
  return {
    name: 'corvane-icon-font',
    layers: { icons: -30 },
    rules: [
      [
        /^i-ph-([\w-]+)$/,
        ([icon, name], { generator, symbols }) => {
          const place = places.get(name)
          if (place === undefined) {
            if (generator.config.envMode === 'build') throw new Error(`The icon set has no "${icon}".`)
            return
          }
          used.add(name)
          const before = (...entries: CSSEntries): CSSEntriesInput => [
            [symbols.selector, (selector: string) => `${selector}::before`],
            ...entries,
          ]
          const character = `"\\${characterOf(place).toString(16)}"`
          return [
            { display: 'inline-block', width: '1em', height: '1em', 'flex-shrink': '0' },
            // `float` puts the lower edge of the icon on the line of the text. Without `height: 0`, a character that is enlarged and
            // then scaled back (see `textSize.ts`) would stretch a button around an icon with `display: block`.
            before(['float', 'left'], ['height', '0'], ['font', '400 var(--icon-size)/1 icons'], ['text-indent', '0']),
            before(['transform', 'var(--icon-transform)'], ['transform-origin', '0 0']),
            // With the second form, screen readers skip the character. Old browsers know only the first form.
            before(['content', character], ['content', `${character} / ""`]),
          ]
        },
        { layer: 'icons' },
      ],
    ],
    preflights: [
      {
        layer: 'icons',
        getCSS: async () => {
          const names = [...used].sort()
          if (names.join() !== made.names)
            made = {
              names: names.join(),
              css: `@font-face{font-family:icons;src:url(data:font/woff2;base64,${await fontOf(names)}) format("woff2")}`,
            }
          return made.css
        },
      },
    ],
  }
}
