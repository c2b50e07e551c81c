import { createApp } from 'vue'
import App from './App.vue'
import { globalChecks } from './common/globalChecks'
import { onLaunch } from './common/launch'
import { getToken } from './common/utils/session'
import { entryPage, routes } from './config/routes'
import { startDevice } from './device/start'
import EntryPage from './pages/main/login/login.vue'
import { type PageLoaders, startRuntime } from './runtime'
import './theme'
import { followTextSize } from './theme/textSize'

const pages = import.meta.glob(['./pages/**/*.vue', '!./pages/**/parts/**', '!./pages/main/login/login.vue']) as PageLoaders
// Every start opens the login page, so this page is part of the first script.
pages[`.${entryPage}.vue`] = () => Promise.resolve({ default: EntryPage })

// Pages for the end-to-end tests and the measurements. Only the build for the tests contains them.
if (import.meta.env.MODE === 'e2e') {
  const testPages = import.meta.glob('../tests/pages/**/*.vue') as PageLoaders
  Object.assign(pages, testPages)
  for (const file of Object.keys(testPages)) {
    routes.push({ path: file.replace(/^\.\.\/|\.vue$/g, ''), navigationBarTitleText: '' })
  }
}

async function start() {
  await startDevice()
  const app = createApp(App)
  app.use(globalChecks)
  startRuntime({ pages, plainPage: () => import('./PlainPage.vue'), session: getToken })
  onLaunch()
  followTextSize()
  app.mount('#app')
}

void start()
