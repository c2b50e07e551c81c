// Installs what a fresh machine lacks, and only once. `npm start` and `npm test` both begin with these functions.
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { accessSync, constants, existsSync, mkdirSync, readFileSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { delimiter, dirname, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = dirname(dirname(fileURLToPath(import.meta.url)))

/** Runs a command in the project's folder. If the command fails, ends this process. */
export function run(command, args, env = {}) {
  const windows = process.platform === 'win32'
  const result = spawnSync(command, args, { cwd: root, stdio: 'inherit', shell: windows, env: { ...process.env, ...env } })
  if (result.error) console.error(`${command}: ${result.error.message}`)
  if (result.status !== 0) process.exit(result.status ?? 1)
}

/** Runs one of the project's own tools, without the start-up time of npx. */
export const tool = (name, args, env) => run(join(root, 'node_modules', '.bin', name), args, env)

export function installPackages() {
  if (packagesAreInstalled()) return
  // With NODE_ENV=production, npm would leave out the tools of the build.
  run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund'])
}

/** Tells whether npm has installed the packages of the lock file. Optional packages may be missing: many are for other systems. */
function packagesAreInstalled() {
  const notes = join(root, 'node_modules', '.package-lock.json')
  if (!existsSync(notes)) return false
  const packagesIn = (file) => JSON.parse(readFileSync(file, 'utf8')).packages
  const installed = packagesIn(notes)
  const wanted = Object.entries(packagesIn(join(root, 'package-lock.json')))
  return wanted.every(([path, { version, optional }]) => path === '' || optional || installed[path]?.version === version)
}

/** Returns the file or all files below the folder, each with the time of its last change. */
function filesWithTimes(path) {
  const entry = statSync(join(root, path))
  if (!entry.isDirectory()) return [`${path} ${entry.mtimeMs}`]
  return readdirSync(join(root, path)).flatMap((name) => filesWithTimes(join(path, name)))
}

/**
 * Builds the app and its backend, unless the last build was made from the same sources and settings. The production build goes to dist,
 * the build of another `mode` to a folder of that name below dist.
 */
export function build(mode = 'production') {
  const outDir = mode === 'production' ? 'dist' : join('dist', mode)
  whenOutdated(outDir, mode, () => {
    tool('vite', ['build', '--mode', mode, '--outDir', join(outDir, 'app'), '--emptyOutDir', '--logLevel', 'warn'])
    tool('vite', [
      'build',
      '--mode',
      mode,
      '--ssr',
      'backend/server.ts',
      '--outDir',
      join(outDir, 'server'),
      '--emptyOutDir',
      '--logLevel',
      'warn',
    ])
  })
}

/** Builds only the app, with the settings of a phone's package and the pages of the end-to-end tests. */
export function buildForPhone(folder, settings) {
  const outDir = join('dist', 'phone', folder)
  whenOutdated(
    outDir,
    'e2e',
    () => tool('vite', ['build', '--mode', 'e2e', '--outDir', outDir, '--emptyOutDir', '--logLevel', 'warn'], settings),
    settings,
  )
}

/** Calls `buildNow`, unless the last build in this folder has ended, and was made from the present sources and settings. */
function whenOutdated(outDir, mode, buildNow, settings = {}) {
  const stamp = join(root, outDir, '.built')
  const made = madeFrom(mode, settings)
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === made) return
  // Without the old stamp, a build that breaks off never counts.
  rmSync(stamp, { force: true })
  buildNow()
  mkdirSync(dirname(stamp), { recursive: true })
  writeFileSync(stamp, made)
}

/** Returns a hash of all sources with their times, and of the settings that a build reads. */
function madeFrom(mode, settings) {
  const sources = [
    'src',
    'backend',
    'public',
    'art',
    'index.html',
    'package.json',
    'package-lock.json',
    'vite.config.ts',
    'uno.config.ts',
    'scripts/vite',
  ]
  if (mode !== 'production') sources.push('tests/pages')
  // Each build writes this list.
  const files = sources.flatMap(filesWithTimes).filter((file) => !file.startsWith(join('src', 'components.d.ts')))
  const variables = Object.entries({ ...process.env, ...settings }).filter(([name]) => name.startsWith('VITE_'))
  return createHash('sha256')
    .update(JSON.stringify([files, variables.sort()]))
    .digest('hex')
}

function findOnPath(names) {
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    for (const name of names) {
      const file = join(folder, name)
      try {
        accessSync(file, constants.X_OK)
        return file
      } catch {
        // not here
      }
    }
  }
}

/**
 * Finds the browser of the end-to-end tests: CHROMIUM_PATH, Chromium from PATH, Debian's package, else the test tool's own download.
 * Prefers the headless shell: the tests take a quarter less time in a browser that draws no window around the page.
 */
export async function installBrowser() {
  const shell = 'chromium-headless-shell'
  const names = [shell, 'chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
  let browser = process.env.CHROMIUM_PATH || findOnPath(names)
  if (!browser && process.getuid?.() === 0 && findOnPath(['apt-get'])) {
    run('apt-get', ['update', '-qq'])
    run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', shell, 'fonts-noto-cjk'], { DEBIAN_FRONTEND: 'noninteractive' })
    browser = findOnPath(names)
  }
  if (browser) process.env.CHROMIUM_PATH = browser
  if (await browserStarts(browser)) return
  if (!browser) {
    console.log('Chromium is being downloaded')
    // Hides the output: a failure would fill a page. The next check shows whether the download works.
    spawnSync(join(root, 'node_modules', '.bin', 'playwright'), ['install', 'chromium'], {
      stdio: 'ignore',
      shell: process.platform === 'win32',
    })
    if (await browserStarts()) return
  }
  console.error(
    `${browser ?? 'Chromium'} doesn't start. Install Chromium (on Debian: apt-get install ${shell} fonts-noto-cjk), or name its program in CHROMIUM_PATH.`,
  )
  process.exit(1)
}

/** Tells whether the browser starts. A downloaded browser may lack libraries of the system. */
async function browserStarts(executablePath) {
  const { chromium } = await import('@playwright/test')
  return chromium.launch({ executablePath }).then(
    (browser) => browser.close().then(() => true),
    () => false,
  )
}
