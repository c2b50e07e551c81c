import type { Plugin } from 'vite'

const inlineFont = /(?<=font-family:\s*['\"]?vant-icon\b[^{}]*)src:\s*url\(data:font\/woff2[^)]*base64,([^)]+)\)[^;}]*/

/** Moves the kit's icons into a separate file. The kit has them as a font inside its styles, which would delay the first page. */
export function kitIcons(): Plugin {
  return {
    name: 'corvane-kit-icons',
    apply: 'build',
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
          const styles = String(file.source)
          const font = styles.match(inlineFont)
          if (!font) continue
          const reference = this.emitFile({ type: 'asset', name: 'kit-icons.woff2', source: Buffer.from(font[1], 'base64') })
          file.source = styles.replace(font[0], `src:url(${this.getFileName(reference).split('/').pop()}) format("woff2")`)
        }
      },
    },
  }
}
