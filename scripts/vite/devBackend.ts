import type { Plugin } from 'vite'
import { getRequestListener } from '@hono/node-server'

/** Serves the local backend from the dev server, so that `npm run dev` needs only one port, too. */
export function devBackend(): Plugin {
  return {
    name: 'corvane-dev-backend',
    apply: 'serve',
    configureServer(server) {
      if (process.env.VITEST) return
      // The header may be large, because a page saves a long text by GET.
      Object.assign(server.httpServer ?? {}, { maxHeaderSize: 256 * 1024 })
      let backend: Promise<{ fetch: (request: Request) => Response | Promise<Response> }> | undefined
      const load = () => (backend ??= server.ssrLoadModule('/backend/app.ts').then((module) => module.createBackend()))
      server.watcher.on('change', (file) => {
        if (file.includes('/backend/')) backend = undefined
      })
      server.middlewares.use(async (request, response, next) => {
        const { isBackendPath } = await server.ssrLoadModule('/backend/app.ts')
        if (!isBackendPath(request.url ?? '/')) return next()
        const app = await load()
        await getRequestListener(app.fetch)(request, response)
      })
    },
  }
}
