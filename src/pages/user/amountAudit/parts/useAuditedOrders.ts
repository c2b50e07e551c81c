/*
 * Starts with the first order; for a batch, the total and the accounts of the other orders follow
 * once it has arrived. What has been loaded is kept, so `loadRest` can run again after a failure
 * and fetches just what is missing.
 */
import { computed, ref, shallowRef } from 'vue'
import { calculatePayoutBatch, fetchPayoutOrder, type PayoutOrder } from '@/common/api/ams'
import { amountOf } from '@/common/utils/amounts'
import { useRecord } from '@/mixins/useRecord'
import { useLatest } from '@/runtime'

type Account = PayoutOrder['account']
const isSame = (one: Account, other: Account) => one?.cardType === other?.cardType && one?.cardNum === other?.cardNum

/**
 * One order, or several that are decided together. The first one then stands for all, but never its points, and its account
 * only when all are paid out to it: it is there to be copied.
 */
export function useAuditedOrders([first = '', ...others]: string[], isBatch: boolean) {
  const total = useRecord(() => calculatePayoutBatch([first, ...others]), { immediate: false })
  const points = computed(() => {
    if (!isBatch) return order.value?.balance
    return amountOf(total.record.value) ? total.record.value : undefined
  })

  const otherAccounts = shallowRef<Account[]>([])
  const missesAccounts = ref(false)
  const begin = useLatest()
  async function loadAccounts() {
    const stands = begin()
    missesAccounts.value = false
    // Accounts are appended in the order of `others`, so the length tells where to resume: with
    // two of four loaded, a retry starts at the third.
    for (const payOrderNo of others.slice(otherAccounts.value.length)) {
      const reply = await fetchPayoutOrder(payOrderNo).catch(() => undefined)
      // A newer call resumes from the same length, so an older one has to stop here, or it would
      // append an account twice.
      if (!stands()) return
      if (!reply) return void (missesAccounts.value = true)
      otherAccounts.value = [...otherAccounts.value, reply.data?.account]
    }
  }
  const account = computed(() => {
    const own = order.value?.account
    // The length check is needed because `every` is true for an empty list: the account would show
    // before the others are known.
    return otherAccounts.value.length === others.length && otherAccounts.value.every((other) => isSame(own, other)) ? own : undefined
  })

  function loadRest() {
    if (points.value === undefined) void total.load()
    void loadAccounts()
  }
  const { record: order, state, load } = useRecord(() => fetchPayoutOrder(first), {
    immediate: Boolean(first),
    take: (loaded) => loaded && isBatch && loadRest(),
  })

  return {
    order,
    state: computed(() => (first ? state.value : 'ready')),
    load,
    points,
    account,
    missesSome: computed(() => isBatch && Boolean(order.value) && (missesAccounts.value || (total.state.value !== 'loading' && points.value === undefined))),
    loadRest,
  }
}
