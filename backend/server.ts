import { fileURLToPath } from 'node:url'
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { createBackend } from './app'
import { openAddresses } from './openAddresses'

const port = Number(process.env.PORT || 8080)
/** Only this machine can open the app, unless `HOST` is set, for instance to try the app on a phone in the same network. */
const hostname = process.env.HOST || '127.0.0.1'

/** Files of the built app, which lies beside the built server. */
const files = serveStatic({
  root: fileURLToPath(new URL('../app', import.meta.url)),
  onFound: (path, c) => c.header('Cache-Control', cacheRule(path)),
})

/**
 * Returns the cache rule for a file. Names of built scripts and styles contain a digest of their content, so these files never change.
 */
function cacheRule(path: string): string {
  if (/[\\/]assets[\\/]/.test(path)) return 'max-age=31536000, immutable'
  return path.endsWith('.html') ? 'no-cache' : 'max-age=3600'
}

const server = new Hono().use(compress()).route('/', createBackend({ app: files }))

// The header may be large, because a page saves a long text by GET.
const listening = serve({ fetch: server.fetch, port, hostname, serverOptions: { maxHeaderSize: 256 * 1024 } }, () => {
  console.log(`
  Corvane   ${openAddresses(hostname, port).join('\n            ')}

  Demo logins, all with the password abc12345:
    13800000001  operator, everything granted     13800000005  operator with five apps
    13800000002  volunteer                        13800000006  operator, every right refused
    13800000003  operator, device to be verified  13800000007  operator who may only look
    13800000004  operator without apps and work   13800000008  volunteer without a phone number
    13800000009  free for registration
`)
})

listening.on('error', (error: NodeJS.ErrnoException) => {
  if (error.code === 'EADDRINUSE') console.error(`Port ${port} is taken. Choose another one: PORT=8090 npm start`)
  else if (error.code === 'ENOTFOUND' || error.code === 'EADDRNOTAVAIL') console.error(`HOST is "${hostname}", no address of this machine`)
  else throw error
  process.exit(1)
})
