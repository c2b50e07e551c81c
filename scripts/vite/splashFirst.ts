import type { Plugin } from 'vite'

/** Moves the style sheets behind the splash screen, so that the browser draws the splash screen before the styles have arrived. */
export function splashFirst(): Plugin {
  return {
    name: 'corvane-splash-first',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html) {
        const sheets = html.match(/ *<link rel="stylesheet"[^>]*>\n/g) ?? []
        return sheets.reduce((page, sheet) => page.replace(sheet, ''), html).replace('  </body>', `${sheets.join('')}  </body>`)
      },
    },
  }
}
