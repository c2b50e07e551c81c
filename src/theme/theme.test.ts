// @vitest-environment node
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import opentype from 'opentype.js'
import { createGenerator } from 'unocss'
import { expect, test } from 'vitest'
import { decompress } from 'woff2-encoder'
import config from '../../uno.config'

const css = async (classes: string) => (await (await createGenerator(config)).generate(classes, { preflights: false })).css

test('classes run in web views of 2018', async () => {
  expect(await css('inset-0')).toContain('top:0 !important')
  expect(await css('bg-primary/50')).toContain('rgba(0,92,243,0.5)')
  expect(await css('grid-gap-2')).toContain('grid-gap:')
  expect(await css('gap-2')).toBe('')
})

test('an icon is drawn by its character, as large as in the set and where it stands there', async () => {
  const { css: styles } = await (await createGenerator(config)).generate('i-ph-caret-up-fill i-ph-plus')
  const character = styles.match(/caret-up-fill::before\{content:"\\(\w+)"/)![1]
  const font = await decompress(Buffer.from(styles.match(/base64,([^)]+)/)![1], 'base64'))
  const glyph = opentype.parse(Uint8Array.from(font).buffer).charToGlyph(String.fromCodePoint(parseInt(character, 16)))
  // In the set, this icon reaches from 40 to 216 across and from 72 to 168 down, in a square of 256.
  const { x1, x2, y1, y2 } = glyph.getBoundingBox()
  expect([x1, x2, 1024 - y2, 1024 - y1].map((edge) => Math.round(edge / 4))).toEqual([40, 216, 72, 168])
})

test('the name of an icon that the set lacks stops the build', async () => {
  await expect(css('i-ph-nonsense')).rejects.toThrow('i-ph-nonsense')
})

const sources = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.(vue|css)$/.test(file))
  .map((file) => {
    const text = readFileSync(join('src', file), 'utf8')
    const styles = file.endsWith('.css') ? 0 : text.lastIndexOf('\n<style') + 1 || text.length
    return {
      file,
      template: text.slice(0, styles),
      isScoped: text.startsWith('<style scoped', styles),
      selectors: text.slice(styles).match(/^ *[^\s@/}{;][^{};]*(?=\{)/gm) ?? [],
    }
  })

// With a selector such as "li + li", the browser styles all rows of a list again for each new row.
test('no selector means whatever follows any element', async () => {
  // Finds "+" and "~" after an element without a class or id: "* + *", "li + li", ":not(…) ~ a".
  const anyAfterAny = /(^|[\s,>+~])(\*|[a-z]\w*|:[\w-]+\([^()]*\))\s*[+~](?!=)/
  expect(await css('space-x-2 space-y-2 divide-y')).not.toMatch(anyAfterAny)
  for (const { file, selectors } of sources)
    expect(
      selectors.filter((selector) => anyAfterAny.test(selector)),
      file,
    ).toEqual([])
})

// The styles of a page stay after the page has closed. If two files style the same class, one page changes the looks of the other.
test('no class gets its looks from two files', () => {
  const shared = new Set(
    sources.filter(({ file }) => file.endsWith('.css')).flatMap(({ selectors }) => selectors.join().match(/\.[\w-]+/g) ?? []),
  )
  const owners = new Map<string, Set<string>>()
  for (const { file, template, selectors } of sources.filter(({ isScoped }) => !isScoped)) {
    const outermost = selectors
      .join()
      .split(',')
      .flatMap(
        (selector) =>
          selector
            .split(/[\s>+~]+/)
            .find((part) => part.includes('.'))
            ?.match(/\.[\w-]+/g) ?? [],
      )
    const worn = new Set(template.match(/(?<=["'`\s])[\w-]+(?=["'`\s])/g)?.map((name) => `.${name}`))
    for (const name of outermost) {
      if (worn.has(name) && !shared.has(name)) owners.set(name, (owners.get(name) ?? new Set()).add(file))
    }
  }
  expect([...owners.keys()]).toContain('.bar-icon')
  expect([...owners].filter(([, files]) => files.size > 1).map(([name, files]) => [name, ...files])).toEqual([])
})
