import { isIPv6 } from 'node:net'
import { networkInterfaces } from 'node:os'

/** Returns this machine's IPv4 addresses in its networks. A phone in the same network can open them. */
export const networkAddresses = () =>
  Object.values(networkInterfaces())
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => address)

/** Returns the addresses at which the app can be opened when its server listens on `host`. */
export function openAddresses(host: string, port: number, inNetworks = networkAddresses()): string[] {
  const listensEverywhere = host === '0.0.0.0' || host === '::'
  const ownName = listensEverywhere || host === '127.0.0.1' ? 'localhost' : isIPv6(host) ? `[${host}]` : host
  return [ownName, ...(listensEverywhere ? inNetworks : [])].map((name) => `http://${name}:${port}`)
}
