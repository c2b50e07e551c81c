import { useChangedElsewhere } from '@/mixins/loading/useChangedElsewhere'
import { useFreshData } from '@/mixins/loading/useFreshData'
import { events } from '@/runtime'

const saved = 'supervisionSaved'

/** Tells other pages that the server has stored the values of a form. Call this after each save. */
export const tellSaved = () => events.emit(saved)

/**
 * Works like `useFreshData`, for values that supervision forms have stored. If a load fails after a save, `state` holds the failure,
 * so that the page can hide the old values.
 */
export const useFreshAnswers: typeof useFreshData = (fetchData, take) => {
  const { isOutdated, taken } = useChangedElsewhere(saved)
  return useFreshData(
    fetchData,
    (loaded) => {
      taken()
      take(loaded)
    },
    { isOutdated },
  )
}
