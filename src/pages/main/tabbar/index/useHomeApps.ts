/*
 * Fills the home page from three separate loads, which loadAgain starts together. The returned
 * state belongs to the load of the apps alone.
 */
import { ref } from 'vue'
import { listHomeWidgets, listUserApps, type UserApp } from '@/common/api/app'
import { countOwnerChanges } from '@/common/api/crm'
import { prepareApps } from '@/common/apps/openApp'
import { storeGrant } from '@/common/apps/rights'
import { useFreshData } from '@/mixins/loading/useFreshData'
import { useFreshFigure } from '@/mixins/loading/useFreshFigure'
import { widgetsOf, type HomeWidget } from './homeWidgets'

const appsOnHome = 4

/** Loads the user's apps and cards. Each load of the apps also stores the user's rights, which other pages check. */
export function useHomeApps() {
  const applicationList = ref<UserApp[]>([])
  const compList = ref<HomeWidget[]>([])

  const { state, load } = useFreshData(listUserApps, (found) => {
    // The rights come from the whole reply, not from the few apps shown. Without a reply the
    // stored rights stay, though the list below becomes empty.
    if (found) storeGrant(found)
    applicationList.value = (found?.defaultApps ?? []).slice(0, appsOnHome)
    prepareApps(applicationList.value)
  })
  const widgets = useFreshData(listHomeWidgets, (codes) => void (compList.value = widgetsOf(codes)))
  // A reply that is no number counts as 0, since NaN is falsy.
  const { figure: ownerUpdateNum, load: count } = useFreshFigure(countOwnerChanges, (found) => Number(found) || 0, 0)

  const loadAgain = () => Promise.all([load(), widgets.load(), count()])

  return { applicationList, compList, ownerUpdateNum, state, loadAgain }
}
