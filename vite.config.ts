import { existsSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import UnoCSS from 'unocss/vite'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { devBackend } from './scripts/vite/devBackend.ts'
import { fewerScripts } from './scripts/vite/fewerScripts.ts'
import { kitIcons } from './scripts/vite/kitIcons.ts'
import { patientScripts } from './scripts/vite/patientScripts.ts'
import { splashFirst } from './scripts/vite/splashFirst.ts'

// Size of the only large script, which loads with the first chart.
const chartLibraryKB = 600

const kitStyles = () =>
  readdirSync('node_modules/vant/es')
    .filter((part) => existsSync(`node_modules/vant/es/${part}/style/index.mjs`))
    .map((part) => `vant/es/${part}/style/index`)

export default defineConfig(({ isSsrBuild }) => ({
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)), '@art': fileURLToPath(new URL('./art', import.meta.url)) } },
  plugins: [
    vue(),
    UnoCSS(),
    Components({
      dirs: ['src/components', 'src/features'],
      dts: 'src/components.d.ts',
      // Unit tests run in Node, which reads no styles.
      resolvers: [VantResolver({ importStyle: !process.env.VITEST })],
    }),
    devBackend(),
    patientScripts(),
    splashFirst(),
    kitIcons(),
  ],
  server: { watch: { ignored: ['**/dist/**', '**/test-results/**', '**/android/**', '**/ios/**'] } },
  // Packages that the dev server prepares at its start. A package that is first found when a page opens reloads the running app.
  optimizeDeps: {
    entries: ['index.html', 'src/**/*.{ts,vue}', '!**/*.test.ts'],
    include: ['vant/es', ...kitStyles()],
    exclude: ['@sqlite.org/sqlite-wasm'],
  },
  // Hides the warning that the browser's database doesn't run in old browsers: old terminals use the database of their phone package.
  worker: { format: 'es', rolldownOptions: { checks: { toleratedTransform: false, bundlerTimings: false } } },
  build: {
    rolldownOptions: {
      // Hides the build times, which don't help a user who starts the app for the first time.
      checks: { bundlerTimings: false },
      output: isSsrBuild ? undefined : fewerScripts(),
    },
    ...(isSsrBuild
      ? { outDir: 'dist/server', target: 'node20', copyPublicDir: false }
      : {
          outDir: 'dist/app',
          target: 'chrome64',
          cssTarget: ['chrome64', 'safari15'],
          assetsInlineLimit: 2048,
          chunkSizeWarningLimit: chartLibraryKB,
        }),
  },
  test: {
    include: ['src/**/*.test.ts', 'backend/**/*.test.ts', 'tests/simulation/**/*.test.ts'],
    // A test that needs a window begins with `// @vitest-environment jsdom`: other tests start ten times as fast.
    environment: 'node',
    setupFiles: 'tests/clock.ts',
    // Only a test that hangs reaches these limits. Many tests load their modules themselves, which takes a busy machine seconds.
    testTimeout: 30_000,
    hookTimeout: 30_000,
  },
}))
