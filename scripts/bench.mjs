// Measures how fast the app is on a slow phone, and prints the figures. No figure makes the run fail.
import { runnerImport } from 'vite'
import { build, installBrowser, installPackages } from './prepare.mjs'

installPackages()
await installBrowser()
build()
// Inspection records are measured on test pages, which only this build contains.
build('e2e')
const { module } = await runnerImport('./scripts/bench/run.ts', { configFile: false, logLevel: 'error' })
await module.run()
