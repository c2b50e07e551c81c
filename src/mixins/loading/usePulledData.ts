import { onPullDownRefresh } from '@/runtime'
import { usePartData } from './usePartData'

/** Loads a part of a page without an overlay: at first, and whenever the page is pulled down. */
export function usePulledData<Loaded>(fetchData: () => Promise<{ data: Loaded }>, take: (loaded: Loaded) => void) {
  const part = usePartData(fetchData, take)
  // The indicator stays a moment, so that the user also notices a quick load.
  onPullDownRefresh(async () => {
    if (await part.load()) await new Promise((resolve) => setTimeout(resolve, 500))
  })
  return part
}
