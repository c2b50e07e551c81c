import { type Ref, shallowRef } from 'vue'
import { isKeptFile, keptFileAddress } from '@/device/keptFiles'

const found = new Map<string, Ref<string | undefined>>()

/**
 * The address under which a picture shows, for templates. Photos kept on this phone have one of their own in each run:
 * until it is known there is none.
 */
export function shownAddress(address: string): string | undefined {
  if (!isKeptFile(address)) return address
  const known = found.get(address) ?? look(address)
  return known.value
}

function look(address: string): Ref<string | undefined> {
  const shown = shallowRef<string>()
  found.set(address, shown)
  // A photo that is gone shows as one that can't be loaded.
  keptFileAddress(address).then((own) => (shown.value = own), () => (shown.value = address))
  return shown
}

/** The same for what is shown at once. */
export const waitForShownAddress = async (address: string): Promise<string> =>
  (isKeptFile(address) ? keptFileAddress(address).catch(() => address) : address)
