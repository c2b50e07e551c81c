import { type Ref, shallowRef, watch } from 'vue'
import { useFreshData } from './useFreshData'

/**
 * Loads a count or marks that must not be old. After a failed load the figure is `none`, even if there was a figure before, until a
 * further load succeeds.
 */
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
