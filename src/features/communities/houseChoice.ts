import { computed, ref, shallowReactive, shallowRef } from 'vue'
import type { VoterHouseOfOwner } from '@/common/api/crm'
import { matchesSearch } from '@/common/utils/matchesSearch'

/** Which of an owner's houses are ticked, and which of them the search text shows. */
export function createHouseChoice<House extends Pick<VoterHouseOfOwner, 'custCode' | 'houseName'>>() {
  const houses = shallowRef<House[]>([])
  const ticked = shallowReactive(new Set<string>())
  let fixed: string[] = []
  const searchValue = ref('')
  /** "全选" shows every house, until the next search or tick. */
  const showsAll = ref(false)

  const totalSelectNum = computed(() => houses.value.filter(isTicked).length)
  const isSelectAll = computed(() => totalSelectNum.value === houses.value.length)
  const filterHouseList = computed(() => houses.value.filter((house) => showsAll.value || matchesSearch(searchValue.value, house.houseName)))

  function isTicked({ custCode }: House) {
    return ticked.has(custCode)
  }

  /** Other ticks than the fixed ones never outlive an opening. */
  function start(entries: House[], fixedCodes: string[]) {
    houses.value = entries
    fixed = fixedCodes
    showsAll.value = false
    ticked.clear()
    fixed.forEach((code) => ticked.add(code))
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
    showsAll.value = true
    ticked.clear()
    const codes = all ? houses.value.map(({ custCode }) => custCode) : fixed
    codes.forEach((code) => ticked.add(code))
  }

  return { searchValue, totalSelectNum, isSelectAll, filterHouseList, isTicked, start, handleFilterHouse, handleSelectHouse, handleSelectAll, chosen: () => houses.value.filter(isTicked) }
}
