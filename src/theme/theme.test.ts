// @vitest-environment node
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { createGenerator } from 'unocss'
import { expect, test } from 'vitest'
import config from '../../uno.config'

const css = async (classes: string) => (await (await createGenerator(config)).generate(classes, { preflights: false })).css

test('classes run in web views of 2018', async () => {
  expect(await css('inset-0')).toContain('top:0 !important')
  expect(await css('bg-primary/50')).toContain('rgba(0,92,243,0.5)')
  expect(await css('grid-gap-2')).toContain('grid-gap:')
  expect(await css('gap-2')).toBe('')
})

// Such a selector makes each row that a list adds cost as much as all rows before it.
test('no selector means whatever follows any element', async () => {
  // Before the sign stands neither a class nor an id: "* + *", "li + li", ":not(…) ~ a".
  const anyAfterAny = /(^|[\s,>+~])(\*|[a-z]\w*|:[\w-]+\([^()]*\))\s*[+~](?!=)/
  expect(await css('space-x-2 space-y-2 divide-y')).not.toMatch(anyAfterAny)
  const sources = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) => /\.(vue|css)$/.test(file))
  for (const file of sources) {
    const text = readFileSync(join('src', file), 'utf8')
    const styles = file.endsWith('.css') ? text : text.slice(text.lastIndexOf('<style'))
    const selectors = styles.match(/^[^\s@/}{;][^{};]*(?=\{)/gm) ?? []
    expect(selectors.filter((selector) => anyAfterAny.test(selector)), file).toEqual([])
  }
})
