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

const sources = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.(vue|css)$/.test(file))
  .map((file) => {
    const text = readFileSync(join('src', file), 'utf8')
    const styles = file.endsWith('.css') ? 0 : text.lastIndexOf('\n<style') + 1 || text.length
    return {
      file,
      template: text.slice(0, styles),
      isScoped: text.startsWith('<style scoped', styles),
      selectors: text.slice(styles).match(/^[^\s@/}{;][^{};]*(?=\{)/gm) ?? [],
    }
  })

// Such a selector makes each row that a list adds cost as much as all rows before it.
test('no selector means whatever follows any element', async () => {
  // Before the sign stands neither a class nor an id: "* + *", "li + li", ":not(…) ~ a".
  const anyAfterAny = /(^|[\s,>+~])(\*|[a-z]\w*|:[\w-]+\([^()]*\))\s*[+~](?!=)/
  expect(await css('space-x-2 space-y-2 divide-y')).not.toMatch(anyAfterAny)
  for (const { file, selectors } of sources)
    expect(
      selectors.filter((selector) => anyAfterAny.test(selector)),
      file,
    ).toEqual([])
})

// Styles stay once their page has been opened: with the same class in two files, one page changes the looks of the other.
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
