// `npm test` runs everything; `npm test -- roads login` runs one step, the rest of the line goes to its tool.
import { build, installBrowser, installPackages, tool } from './prepare.mjs'

installPackages()
const steps = {
  // The build comes first: it writes the list of components that the type check reads.
  build: () => build('roads'),
  types: () => tool('vue-tsc', ['--build', '--noEmit']),
  lint: (args) => tool('eslint', args.length ? args : ['.', '--max-warnings', '0']),
  unit: (args) => tool('vitest', ['run', ...args]),
  roads: (args) => {
    build('roads')
    installBrowser()
    tool('playwright', ['test', ...args])
  },
}
const [chosen, ...rest] = process.argv.slice(2)
if (chosen && !(chosen in steps)) {
  console.error(`There is no step "${chosen}": ${Object.keys(steps).join(', ')}`)
  process.exit(2)
}
for (const [name, step] of Object.entries(steps)) {
  if (chosen && chosen !== name) continue
  console.log(`\n— ${name}`)
  step(rest)
}
