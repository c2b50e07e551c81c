import { networkAddresses } from '../backend/openAddresses'
import { startServer } from './server'
import { buildFolder, expect, test } from './support'

test('other machines reach the server only if it is started for the network', async ({ server }) => {
  const [ownAddress] = networkAddresses()
  test.skip(!ownAddress, 'This machine is in no network')
  const isReached = (address: string) =>
    fetch(address.replace('localhost', ownAddress!)).then(
      ({ ok }) => ok,
      () => false,
    )
  expect(await isReached(server)).toBe(false)
  const open = await startServer(buildFolder, { HOST: '0.0.0.0' })
  const isOpen = await isReached(open.address)
  // Stops before the check, so that a failure leaves no server running.
  open.stop()
  expect(isOpen).toBe(true)
})
