import { computed, ref } from 'vue'
import type { MarketQuery } from '@/common/api/order'
import { serviceChannelKinds } from '@/common/api/serviceChannelKinds'
import { getStorage, openPopup, setStorage } from '@/runtime'

export interface ChosenCity {
  /** 0: all cities. */
  code: number | string
  name: string
}

export const marketTabs: { label: string; channel?: number }[] = [
  { label: '全部' },
  ...serviceChannelKinds.map(({ code, label }) => ({ label, channel: code })),
]

// Storage key of the chosen city, which the home tab and the market share.
const cityKey = 'GoodsSelectCityInfo'

/** Holds the filter of the activity market: the service channel and the city. */
export function useMarketFilter(firstTab = 0) {
  const tabIndex = ref(marketTabs[firstTab] ? firstTab : 0)
  const cityInfo = ref<ChosenCity>({ code: 0, name: '全部' })

  function readCity() {
    cityInfo.value = getStorage<ChosenCity>(cityKey) || cityInfo.value
  }

  /** Lets the user choose a city. Returns whether the user has chosen one. */
  async function chooseCity(): Promise<boolean> {
    const city = await openPopup(() => import('./select-city.vue'), { needAll: true }, undefined)
    if (!city) return false
    cityInfo.value = city
    setStorage(cityKey, city)
    return true
  }

  const marketFilter = computed<Pick<MarketQuery, 'cityCode' | 'serviceChannel'>>(() => ({
    cityCode: Number(cityInfo.value.code) === 0 ? '' : cityInfo.value.code,
    serviceChannel: marketTabs[tabIndex.value].channel,
  }))

  readCity()
  return { tabIndex, cityInfo, marketFilter, readCity, chooseCity }
}
