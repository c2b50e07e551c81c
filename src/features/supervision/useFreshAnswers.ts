import { useChangedElsewhere } from '@/mixins/loading/useChangedElsewhere'
import { useFreshData } from '@/mixins/loading/useFreshData'
import { events } from '@/runtime'

const saved = 'supervisionSaved'

/** To be called once the server has taken what was entered in a form. */
export const tellSaved = () => events.emit(saved)

/** `useFreshData` for what these forms have stored: after a save, a load that fails doesn't leave there what was read before. */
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
