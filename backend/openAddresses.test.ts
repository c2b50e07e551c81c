/*
 * Checks the addresses offered for each kind of listening host. The network address is passed in,
 * so results don't depend on the machine's own networks.
 */
import { expect, it } from 'vitest'
import { openAddresses } from './openAddresses'

it.each([
  ['127.0.0.1', ['http://localhost:80']],
  ['0.0.0.0', ['http://localhost:80', 'http://192.0.2.7:80']],
  ['::', ['http://localhost:80', 'http://192.0.2.7:80']],
  ['192.0.2.7', ['http://192.0.2.7:80']],
  ['fd00::2', ['http://[fd00::2]:80']],
])('a server that listens on %s is opened at %j', (host, addresses) => {
  expect(openAddresses(host, 80, ['192.0.2.7'])).toEqual(addresses)
})
