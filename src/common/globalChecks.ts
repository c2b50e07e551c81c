import type { App } from 'vue'
import { $authFunc, $authMenu, $showFunc, $showMenu } from './apps/rights'
import { $noMultipleClick } from './utils/utils'

const checks = { $showMenu, $authMenu, $showFunc, $authFunc, $noMultipleClick }

/** Every template may ask for rights and guard its buttons, without an import. */
export const globalChecks = {
  install(app: App): void {
    Object.assign(app.config.globalProperties, checks)
  },
}

type Checks = typeof checks

declare module 'vue' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface ComponentCustomProperties extends Checks {}
}
