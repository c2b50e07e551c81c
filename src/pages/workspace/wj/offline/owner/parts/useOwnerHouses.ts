import { computed, ref, shallowRef } from 'vue'
import { predictMultipleHousesByAddress, type VoterHouseOfOwner } from '@/common/api/crm'
import { alike } from '@/common/utils/copy'
import { repeatIfLost } from '@/common/utils/requestFailures'
import { onReturn, toast, useLatest } from '@/runtime'

/**
 * Houses of an owner, for a change that may apply to several of them. The house for which the change is requested is always included.
 */
export function useOwnerHouses(addrId: VoterHouseOfOwner['addrId']) {
  const houses = shallowRef<VoterHouseOfOwner[]>([])
  const ownCode = ref('')
  /** Code of the house itself as its check box has it: the list may have a number where the owner's data have a text. */
  const ownOnList = computed(() => houses.value.find(({ custCode }) => alike(custCode, ownCode.value))?.custCode ?? ownCode.value)
  const ticked = ref<string[]>([])
  const custCodes = computed({
    get: () => [...new Set([ownOnList.value, ...ticked.value])],
    set: (codes) => (ticked.value = codes),
  })
  const isAll = computed(() => houses.value.every(({ custCode }) => custCodes.value.includes(custCode)))
  const toggleAll = () => (ticked.value = isAll.value ? [] : houses.value.map(({ custCode }) => custCode))

  const begin = useLatest()
  /** Loads the houses. Repeats the request once after a lost response. After a failure the old houses stay; never rejects. */
  async function load(): Promise<void> {
    const isLatest = begin()
    const reply = await repeatIfLost(() => predictMultipleHousesByAddress(addrId)).catch(() => undefined)
    if (!reply || !isLatest()) return
    if (reply.code !== '0000') return void toast('查询多套房出错')
    houses.value = (reply.data?.isMultiple && reply.data.baseVoterHouseLst) || []
  }
  onReturn(load)

  return { houses, ownCode, custCodes, isAll, toggleAll, load }
}
