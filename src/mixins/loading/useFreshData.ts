import { onScopeDispose } from 'vue'
import { onNetworkChange } from '@/device/network'
import { beginQuietly, onReturn, onShow } from '@/runtime'
import { type PartOptions, usePartData } from './usePartData'

/** What a part of a page loads quietly, at first and whenever the page is shown again, or the network is back for what hasn't come. */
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
