import { spawn } from 'node:child_process'
import { type AddressInfo, createServer } from 'node:net'
import { join } from 'node:path'

async function freePort(): Promise<number> {
  const probe = createServer().listen(0)
  await new Promise((resolve) => probe.once('listening', resolve))
  const { port } = probe.address() as AddressInfo
  await new Promise((resolve) => probe.close(resolve))
  return port
}

/** Starts the server of a build on a free port and waits until it answers. */
export async function startServer(buildFolder: string, env: Record<string, string> = {}) {
  const port = await freePort()
  const server = spawn(process.execPath, [join(buildFolder, 'server/server.js')], {
    env: { ...process.env, HOST: '', ...env, PORT: String(port) },
    stdio: ['ignore', 'ignore', 'inherit'],
  })
  const address = `http://localhost:${port}`
  const answers = () =>
    fetch(`${address}/_backend/sms`).then(
      (answer) => answer.ok,
      () => false,
    )
  // Only a server that hangs reaches this limit, however busy the machine is.
  const limit = Date.now() + 120_000
  while (!(await answers())) {
    if (server.exitCode !== null || Date.now() > limit) throw new Error(`The server in ${buildFolder} doesn't answer`)
    await new Promise((resolve) => setTimeout(resolve, 50))
  }
  return { address, stop: () => void server.kill() }
}
