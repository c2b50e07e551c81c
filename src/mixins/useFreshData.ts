import { onReturn, onShow } from '@/runtime'
import { usePartData } from './usePartData'

/** What a part of a page loads quietly, at first and whenever the page is shown again. */
export function useFreshData<Loaded>(ask: () => Promise<{ data: Loaded }>, take: (loaded: Loaded) => void) {
  const part = usePartData(ask, take)
  onReturn(part.load)
  onShow((why) => why === 'front' && part.load())
  return part
}
