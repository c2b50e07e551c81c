// `npm run package` builds the app for phones and hands it to the projects in android/ and ios/.
import { readFileSync } from 'node:fs'
import { installPackages, run, tool } from './prepare.mjs'

if (!process.env.VITE_API_URL) {
  console.error('VITE_API_URL is missing: the address of the backend that the phones ask.')
  process.exit(2)
}
installPackages()
tool('vite', ['build', '--outDir', 'dist/package', '--emptyOutDir', '--logLevel', 'warn'])
// The command line of Capacitor runs on Node 22 only.
const { version } = JSON.parse(readFileSync(new URL('../node_modules/@capacitor/cli/package.json', import.meta.url), 'utf8'))
run('npx', ['--yes', '-p', 'node@22', '-p', `@capacitor/cli@${version}`, 'cap', 'sync'])
