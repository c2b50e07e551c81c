import { computed, ref, shallowReactive } from 'vue'
import type { VoterHouseOfOwner } from '@/common/api/crm'
import { matchesSearch } from '@/common/utils/matchesSearch'

/** House with the fields that the list shows. */
export type HouseOfOwner = Pick<VoterHouseOfOwner, 'custCode' | 'houseName' | 'userName' | 'totalBillId'> & { buildArea?: number | string }

/**
 * Holds which of an owner's houses are ticked, and which houses the search text shows. `known`: codes of the houses that are ticked at
 * first. Each later tick also changes this set.
 */
export function createHouseChoice<House extends Pick<VoterHouseOfOwner, 'custCode' | 'houseName'>>(
  houses: House[],
  fixed: string[],
  searchText = '',
  keepsSearch = false,
  known = new Set<string>(),
) {
  const ticked = shallowReactive(known)
  fixed.forEach((code) => ticked.add(code))
  const searchValue = ref(searchText)
  /**
   * The list shows every house, whatever the search text: after "全选" or "取消全选", until the next search or tick. Always false with
   * `keepsSearch`.
   */
  const showsAll = ref(false)

  const totalSelectNum = computed(() => houses.filter(isTicked).length)
  const isSelectAll = computed(() => totalSelectNum.value === houses.length)
  const filterHouseList = computed(() => houses.filter((house) => showsAll.value || matchesSearch(searchValue.value, house.houseName)))

  function isTicked({ custCode }: House) {
    return ticked.has(custCode)
  }

  function handleFilterHouse(text: string) {
    searchValue.value = text
    showsAll.value = false
  }

  function handleSelectHouse({ custCode }: House) {
    showsAll.value = false
    if (fixed.includes(custCode)) return
    if (!ticked.delete(custCode)) ticked.add(custCode)
  }

  function handleSelectAll() {
    const all = !isSelectAll.value
    showsAll.value = !keepsSearch
    ticked.clear()
    const codes = all ? houses.map(({ custCode }) => custCode) : fixed
    codes.forEach((code) => ticked.add(code))
  }

  return {
    searchValue,
    totalSelectNum,
    isSelectAll,
    filterHouseList,
    isTicked,
    handleFilterHouse,
    handleSelectHouse,
    handleSelectAll,
    chosen: () => houses.filter(isTicked),
  }
}
