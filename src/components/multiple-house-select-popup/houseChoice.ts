import { computed, ref, shallowReactive, shallowRef } from 'vue'

export interface HouseChoiceOptions<House> {
  keyOf: (house: House) => unknown
  /** What the search looks at. */
  nameOf: (house: House) => string
}

/** Which of an owner's houses are ticked, and which of them the search text shows. */
export function createHouseChoice<House>({ keyOf, nameOf }: HouseChoiceOptions<House>) {
  const houses = shallowRef<House[]>([])
  const ticked = shallowReactive(new Set<unknown>())
  let fixed: unknown[] = []
  const searchValue = ref('')
  /** "全选" shows every house, until the next search or tick. */
  const showsAll = ref(false)

  const totalSelectNum = computed(() => houses.value.filter(isTicked).length)
  const isSelectAll = computed(() => totalSelectNum.value === houses.value.length)
  const filterHouseList = computed(() => houses.value.filter((house) => showsAll.value || nameOf(house).includes(searchValue.value)))

  function isTicked(house: House) {
    return ticked.has(keyOf(house))
  }

  /** Other ticks than the fixed ones never outlive an opening. */
  function start(entries: House[], fixedKeys: unknown[]) {
    houses.value = entries
    fixed = fixedKeys
    showsAll.value = false
    ticked.clear()
    fixed.forEach((key) => ticked.add(key))
  }

  function handleFilterHouse(text: string) {
    searchValue.value = text
    showsAll.value = false
  }

  function handleSelectHouse(house: House) {
    const key = keyOf(house)
    showsAll.value = false
    if (fixed.includes(key)) return
    if (!ticked.delete(key)) ticked.add(key)
  }

  function handleSelectAll() {
    const all = !isSelectAll.value
    showsAll.value = true
    ticked.clear()
    const keys = all ? houses.value.map(keyOf) : fixed
    keys.forEach((key) => ticked.add(key))
  }

  return { searchValue, totalSelectNum, isSelectAll, filterHouseList, isTicked, start, handleFilterHouse, handleSelectHouse, handleSelectAll, chosen: () => houses.value.filter(isTicked) }
}
