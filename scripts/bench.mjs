// Prints how the app feels on a slow phone, as medians of several runs. No figure makes the run fail.
import { runnerImport } from 'vite'
import { build, installBrowser, installPackages } from './prepare.mjs'

installPackages()
await installBrowser()
build()
// Components that no page of the app uses yet are measured on the pages of the end-to-end tests.
build('roads')
const { module } = await runnerImport('./scripts/bench/run.ts', { configFile: false, logLevel: 'error' })
await module.run()
