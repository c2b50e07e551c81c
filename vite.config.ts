import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import UnoCSS from 'unocss/vite'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { devBackend } from './scripts/devBackend'
import { splashFirst } from './scripts/splashFirst'

export default defineConfig(({ isSsrBuild }) => ({
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  plugins: [
    vue(),
    UnoCSS(),
    Components({ dirs: ['src/components'], dts: 'src/components.d.ts', resolvers: [VantResolver()] }),
    devBackend(),
    splashFirst(),
  ],
  build: isSsrBuild
    ? { outDir: 'dist/server', target: 'node20', copyPublicDir: false }
    : { outDir: 'dist/app', target: 'chrome64', cssTarget: 'chrome64', assetsInlineLimit: 2048 },
  test: {
    include: ['src/**/*.test.ts', 'backend/**/*.test.ts'],
    environment: 'jsdom',
    environmentMatchGlobs: [['backend/**', 'node']],
  },
}))
