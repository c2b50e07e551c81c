// `npm test` runs all steps. `npm test e2e login` runs only the step `e2e`, and passes "login" to its tool.
import { execFile } from 'node:child_process'
import { build, buildForPhone, installBrowser, installPackages, tool } from './prepare.mjs'

installPackages()
const steps = {
  // The build comes first: it writes the list of components that the type check reads.
  build: () => build('e2e'),
  types: () => tool('vue-tsc', ['--build', '--noEmit']),
  lint: (args) => tool('eslint', args.length ? args : ['.', '--max-warnings', '0']),
  format: () => tool('prettier', ['--check', '--log-level', 'warn', '.']),
  unit: (args) => tool('vitest', ['run', ...args]),
  e2e: async (args) => {
    build('e2e')
    await installBrowser()
    tool('playwright', ['test', ...args])
  },
  'phone package': async (args) => {
    const settings = { VITE_API_URL: 'https://api.example.com' }
    build('e2e')
    buildForPhone('plain', settings)
    buildForPhone('configured', {
      ...settings,
      VITE_PUSH: 'on',
      VITE_WECHAT_APP_ID: 'wx0123456789abcdef',
      VITE_WECHAT_UNIVERSAL_LINK: 'https://www.example.com/app/',
      VITE_SHARE_LOGO_URL: 'https://api.example.com/static/images/share/app.png',
    })
    await installBrowser()
    tool('playwright', ['test', '--config', 'tests/phone', ...args])
  },
}
const [chosen, ...rest] = process.argv.slice(2)
if (chosen && !(chosen in steps)) {
  console.error(`There is no step "${chosen}": ${Object.keys(steps).join(', ')}`)
  process.exit(2)
}
if (chosen) await runStep(chosen)
else {
  await runStep('build')
  await runSideBySide('types', 'lint', 'format')
  for (const name of ['unit', 'e2e', 'phone package']) await runStep(name)
}

async function runStep(name) {
  console.log(`\n— ${name}`)
  await steps[name](rest)
}

/**
 * Runs steps at the same time, and prints the output of each step once the step has finished. If a step fails, this process ends after
 * the last of the steps.
 */
async function runSideBySide(...names) {
  console.log(`\n— side by side: ${names.join(', ')}`)
  const runs = names.map(
    (name) =>
      new Promise((finish) => {
        execFile(process.execPath, [import.meta.filename, name], { maxBuffer: Infinity }, (failure, output, errors) =>
          process.stdout.write(output + errors, () => finish(!failure)),
        )
      }),
  )
  if ((await Promise.all(runs)).includes(false)) process.exit(1)
}
