// `npm run package` builds the app for phones and hands it to the projects in android/ and ios/.
import { installPackages, run, tool } from './prepare.mjs'

if (!process.env.VITE_API_URL) {
  console.error('VITE_API_URL is missing: the address of the backend that the phones ask.')
  process.exit(2)
}
installPackages()
tool('vite', ['build', '--outDir', 'dist/package', '--emptyOutDir', '--logLevel', 'warn'])
// Capacitor's command line needs Node 22. Both are fetched only here, as other npm commands don't need them.
run('npx', ['--yes', '-p', 'node@22', '-p', '@capacitor/cli@8.7.1', 'cap', 'sync'])
