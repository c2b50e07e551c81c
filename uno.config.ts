import { defineConfig, presetWind3 } from 'unocss'
import { iconFont } from './scripts/vite/iconFont'
import { colors, fonts, radii, themeVariables, type } from './src/theme/theme'

const sides = ['top', 'right', 'bottom', 'left']

/** Rewrites styles for web views from Chrome 64 on: colours with commas, no `inset`, `grid-gap`. */
function forOldWebViews(entries: [string, unknown][]) {
  return entries.flatMap(([name, value]): [string, unknown][] => {
    if (name === 'inset') return sides.map((side) => [side, value])
    if (name === 'gap')
      return [
        ['grid-gap', value],
        [name, value],
      ]
    if (typeof value !== 'string') return [[name, value]]
    return [[name, value.replace(/rgb\((\d+) (\d+) (\d+) ?\/ ?((?:[^()]|\([^()]*\))+)\)/g, 'rgba($1,$2,$3,$4)')]]
  })
}

export default defineConfig({
  presets: [presetWind3({ important: true, preflight: 'on-demand' }), iconFont()],
  theme: {
    colors,
    borderRadius: radii,
    fontFamily: { sans: fonts },
    fontSize: Object.fromEntries(
      Object.entries(type).map(([name, [size, height, weight]]) => [name, [size, { 'line-height': height, 'font-weight': weight }]]),
    ) as unknown as Record<string, string>,
    width: { axis: 'var(--axis)' },
    spacing: { axis: 'var(--axis)' },
  },
  // Old web views know no `gap` in flex boxes: rows take margins (`space-x-2`), grids take `grid-gap-2`.
  blocklist: [[/^gap-/, { message: 'use space-x-…, space-y-… or grid-gap-…' }]],
  preflights: [{ getCSS: themeVariables }],
  rules: [[/^shadow-(card|menu)$/, ([, name]) => ({ 'box-shadow': `var(--shadow-${name})` })]],
  postprocess: (util) => {
    util.entries = forOldWebViews(util.entries as [string, unknown][]) as typeof util.entries
    // A selector for "any element after another" makes the browser style the whole page again for each row that a list adds.
    util.selector = util.selector.replace('>:not([hidden])~:not([hidden])', '>:not(:first-child)')
  },
  content: { pipeline: { include: [/\.(vue|ts)($|\?)/], exclude: [/node_modules/, /\.test\.ts/, /backend\//] } },
})
