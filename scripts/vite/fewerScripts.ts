import { fileURLToPath } from 'node:url'
import type { Rolldown } from 'vite'
import { tabBar } from '../../src/config/tabBar.ts'

/** Single modules of this size come with the pages that need them. */
const largeModule = 60 * 1024

/** The tabs and all modules that they need. */
function modulesOfTabs(context: Rolldown.ChunkingContext): Set<string> {
  const found = new Set(tabBar.list.map(({ pagePath }) => fileURLToPath(new URL(`../../src/${pagePath}.vue`, import.meta.url))))
  for (const module of found) context.getModuleInfo(module)?.importedIds.forEach((imported) => found.add(imported))
  return found
}

/**
 * On a weak line each further file costs more than its bytes, and may be the one that is lost. What the app starts with and
 * its tabs are one file each; what several pages share is another, which comes while the user looks at the first tab.
 * So a page that is opened has little more than itself to wait for.
 */
export function fewerScripts(): Rolldown.OutputOptions {
  let ofTabs: Set<string> | undefined
  return {
    strictExecutionOrder: true,
    codeSplitting: {
      groups: [
        { name: 'start', tags: ['$initial'], priority: 3 },
        // In one file they rule each other out in the order of their modules, whichever way the user takes.
        { name: 'styles', test: /\.css$|[?&]type=style/, priority: 2 },
        { name: (module, context) => ((ofTabs ??= modulesOfTabs(context)).has(module) ? 'tabs' : null), priority: 1 },
        { name: 'pages', minShareCount: 3, maxModuleSize: largeModule },
        { name: 'shared', minShareCount: 2, entriesAware: true, entriesAwareMergeThreshold: 2 * 1024, maxModuleSize: largeModule },
      ],
    },
  }
}
