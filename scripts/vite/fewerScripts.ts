import { fileURLToPath } from 'node:url'
import type { Rolldown } from 'vite'
import { tabBar } from '../../src/config/tabBar.ts'

/** Size in bytes. Larger modules load with the pages that need them. */
const largeModule = 60 * 1024

/** Returns the tabs and all modules that they need. */
function modulesOfTabs(context: Rolldown.ChunkingContext): Set<string> {
  const found = new Set(tabBar.list.map(({ pagePath }) => fileURLToPath(new URL(`../../src/${pagePath}.vue`, import.meta.url))))
  for (const module of found) context.getModuleInfo(module)?.importedIds.forEach((imported) => found.add(imported))
  return found
}

/**
 * Joins the modules to few scripts: on a weak line each further file costs more than its bytes, and may be the file that gets lost.
 * The start of the app is one file, and all its tabs are another. Modules that several pages share are in further files, which load
 * while the user looks at the first tab. So a page that opens waits for little more than its own script.
 */
export function fewerScripts(): Rolldown.OutputOptions {
  let ofTabs: Set<string> | undefined
  return {
    strictExecutionOrder: true,
    codeSplitting: {
      groups: [
        { name: 'start', tags: ['$initial'], priority: 3 },
        // In one file, styles override each other in the order of their modules, whatever page the user opens first.
        { name: 'styles', test: /\.css$|[?&]type=style/, priority: 2 },
        { name: (module, context) => ((ofTabs ??= modulesOfTabs(context)).has(module) ? 'tabs' : null), priority: 1 },
        { name: 'pages', minShareCount: 3, maxModuleSize: largeModule },
        { name: 'shared', minShareCount: 2, entriesAware: true, entriesAwareMergeThreshold: 2 * 1024, maxModuleSize: largeModule },
      ],
    },
  }
}
