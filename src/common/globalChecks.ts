import type { App } from 'vue'
import { $db } from '@/device/database'
import { $authFunc, $authMenu, $showFunc, $showMenu } from './apps/rights'
import { $noMultipleClick } from './utils/utils'

const checks = { $showMenu, $authMenu, $showFunc, $authFunc, $noMultipleClick }

/** Makes the checks of rights, the guard against double taps and `$db` available in all templates, without an import. */
export const globalChecks = {
  install(app: App): void {
    Object.assign(app.config.globalProperties, checks)
    Object.defineProperty(app.config.globalProperties, '$db', { get: () => $db })
  },
}

type Checks = typeof checks

declare module 'vue' {
  interface ComponentCustomProperties extends Checks {
    $db: typeof $db
  }
}
