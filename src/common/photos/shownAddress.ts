import { type Ref, shallowRef } from 'vue'
import { isKeptFile, keptFileAddress, smallCopyOf } from '@/device/keptFiles'

const found = new Map<string, Ref<string | undefined>>()

/**
 * Returns the address of a picture for a tile, for use in templates. For a photo kept on this phone, this is the address of its small
 * copy, if there is one: an old terminal can't draw hundreds of full photos. The result is undefined until the address has been found;
 * the template then draws again.
 */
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

/**
 * Resolves with an address that shows the picture, for use outside templates. If a kept photo has been removed from this phone, the
 * address shows nothing.
 */
export const waitForShownAddress = async (address: string): Promise<string> =>
  isKeptFile(address) ? keptFileAddress(address).catch(() => address) : address
