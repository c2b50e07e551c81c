import { computed, ref, shallowRef } from 'vue'
import { predictMultipleHousesByAddress, type VoterHouseOfOwner } from '@/common/api/crm'
import { outcomeOf } from '@/common/utils/requestFailures'
import { onReturn, toast, useLatest } from '@/runtime'

/** The houses of an owner, of which a change may reach several: always the one that it is asked for. */
export function useOwnerHouses(addrId: VoterHouseOfOwner['addrId']) {
  const houses = shallowRef<VoterHouseOfOwner[]>([])
  const ownCode = ref('')
  const ticked = ref<string[]>([])
  const custCodes = computed({
    get: () => [...new Set([ownCode.value, ...ticked.value])],
    set: (codes) => (ticked.value = codes),
  })
  const isAll = computed(() => houses.value.every(({ custCode }) => custCodes.value.includes(custCode)))
  const toggleAll = () => (ticked.value = isAll.value ? [] : houses.value.map(({ custCode }) => custCode))

  const begin = useLatest()
  /** Sends a lost request once more. Never rejects: without an answer the last one holds. */
  async function load(): Promise<void> {
    const isLatest = begin()
    const ask = () => predictMultipleHousesByAddress(addrId)
    const reply = await ask()
      .catch((failure) => (outcomeOf(failure) === 'unknown' ? ask() : undefined))
      .catch(() => undefined)
    if (!reply || !isLatest()) return
    if (reply.code !== '0000') return void toast('查询多套房出错')
    houses.value = (reply.data?.isMultiple && reply.data.baseVoterHouseLst) || []
  }
  onReturn(load)

  return { houses, ownCode, custCodes, isAll, toggleAll, load }
}
