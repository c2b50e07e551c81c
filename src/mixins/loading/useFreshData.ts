import { onScopeDispose } from 'vue'
import { onNetworkChange } from '@/device/network'
import { beginQuietly, onReturn, onShow } from '@/runtime'
import { type PartOptions, usePartData } from './usePartData'

/**
 * Loads a part of a page without an overlay: at first, and whenever the user returns to the page or to the app. If the part shows a
 * failure instead of data, it also loads again as soon as the network is back.
 */
export function useFreshData<Loaded>(
  fetchData: () => Promise<{ data: Loaded }>,
  take: (loaded: Loaded) => void,
  options?: Pick<PartOptions, 'isOutdated'>,
) {
  const part = usePartData(fetchData, take, options)
  onReturn(part.load)
  onShow((why) => why === 'front' && part.load())
  onScopeDispose(
    onNetworkChange(({ isConnected }) => {
      if (isConnected && typeof part.state.value === 'object') void beginQuietly(part.load)
    }),
  )
  return part
}
