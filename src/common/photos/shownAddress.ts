import { type Ref, shallowRef } from 'vue'
import { isKeptFile, keptFileAddress, smallCopyOf } from '@/device/keptFiles'

const found = new Map<string, Ref<string | undefined>>()

/**
 * The address under which a picture shows, for templates. Photos kept on this phone have one of their own in each run:
 * until it is known there is none.
 */
export function shownAddress(address: string): string | undefined {
  if (!isKeptFile(address)) return address
  return (found.get(address) ?? look(address, waitForShownAddress(address))).value
}

/** The same for a tile: of a photo kept on this phone it is the small copy. An old terminal can't draw hundreds of full ones. */
export function tileAddress(address: string): string | undefined {
  if (!isKeptFile(address)) return address
  const small = smallCopyOf(address)
  return (
    found.get(small) ??
    look(
      small,
      keptFileAddress(small).catch(() => waitForShownAddress(address)),
    )
  ).value
}

function look(address: string, coming: Promise<string>): Ref<string | undefined> {
  const shown = shallowRef<string>()
  found.set(address, shown)
  void coming.then((own) => (shown.value = own))
  return shown
}

/** The same for what is shown at once. A photo that is gone keeps its address, which can't be loaded. */
export const waitForShownAddress = async (address: string): Promise<string> =>
  isKeptFile(address) ? keptFileAddress(address).catch(() => address) : address
