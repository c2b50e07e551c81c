import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const helper = '\0vite/preload-helper.js'
const ours = fileURLToPath(new URL('../../src/runtime/fetchScripts.ts', import.meta.url))
/** Import of a script that needs no other script. The build passes an empty list of files to such an import. */
const importAlone = /(import\([`"]\.\/([^`"]+)[`"]\)(?:\.then\([^()]*\))?),\[\]\)/g

/** Lets our own module fetch the files that `import()` needs: see `fetchScripts.ts`. */
export function patientScripts(): Plugin {
  return {
    name: 'corvane-patient-scripts',
    apply: 'build',
    enforce: 'pre',
    load: (id) => (id === helper ? `export { fetchFirst as __vitePreload } from ${JSON.stringify(ours)}` : undefined),
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        for (const chunk of Object.values(bundle)) {
          if (chunk.type !== 'chunk') continue
          const folder = chunk.fileName.replace(/[^/]+$/, '')
          chunk.code = chunk.code.replace(importAlone, (_, call, file) => `${call},[${JSON.stringify(folder + file)}])`)
        }
      },
    },
  }
}
