import { type Ref, shallowRef, watch } from 'vue'
import { useFreshData } from './useFreshData'

/** A count or marks that must not be old: without an answer there are none, not even the former ones, until the network is back. */
export function useFreshFigure<Loaded, Figure>(
  fetchData: () => Promise<{ data: Loaded }>,
  read: (loaded: Loaded) => Figure,
  none: Figure,
): { figure: Ref<Figure>; load: () => Promise<boolean> } {
  const figure = shallowRef(none)
  const { state, load } = useFreshData(fetchData, (loaded) => void (figure.value = read(loaded)), { isOutdated: () => true })
  watch(state, (now) => typeof now === 'object' && (figure.value = none))
  return { figure, load }
}
