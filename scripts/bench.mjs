// Prints what a slow phone feels, as medians of several runs. It judges nothing.
import { runnerImport } from 'vite'
import { build, installBrowser, installPackages } from './prepare.mjs'

installPackages()
await installBrowser()
build()
// What no page of the app shows yet is measured on those of the roads.
build('roads')
const { module } = await runnerImport('./scripts/bench/run.ts', { configFile: false, logLevel: 'error' })
await module.run()
