import { computed, ref } from 'vue'
import { fetchPoints, fetchPointsBeingExchanged, fetchPointsExchanged } from '@/common/api/ams'
import { fetchAppConfigTexts } from '@/common/api/app'
import { onShow, useLatest } from '@/runtime'

type Amount = number | ''

const amountOf = (data: number | string | null | undefined): Amount => Number(data) || ''

/** The user's points and what becomes of them, fresh at each show; what can't be loaded stays as it was. */
export function useUserPoints() {
  const allAmount = ref<Amount>('')
  const payingAmount = ref<Amount>('')
  const totalPayAmount = ref<Amount>('')
  const amountTips = ref('')
  const begin = useLatest()

  async function loadPoints(stands: () => boolean) {
    const { data } = await fetchPoints()
    if (stands()) allAmount.value = amountOf(data)
  }

  /** Each answer decides whether the next one is needed: being exchanged, exchanged so far, a hint. */
  async function loadExchange(stands: () => boolean) {
    const paying = await fetchPointsBeingExchanged()
    if (!stands()) return
    payingAmount.value = amountOf(paying.data)
    if (payingAmount.value) return

    const paid = await fetchPointsExchanged()
    if (!stands()) return
    totalPayAmount.value = amountOf(paid.data)
    if (totalPayAmount.value) return

    const tips = await fetchAppConfigTexts({ codes: ['3000'] })
    if (stands()) amountTips.value = tips.data?.[0]?.context ?? ''
  }

  onShow(() => {
    const stands = begin()
    for (const load of [loadPoints, loadExchange]) load(stands).catch(() => undefined)
  })

  const exchangeText = computed(() => {
    if (Number(payingAmount.value) > 0) return `${payingAmount.value}积分正在兑换`
    return Number(totalPayAmount.value) > 0 ? `您已兑换${totalPayAmount.value}积分` : ''
  })

  return { allAmount, exchangeText, amountTips }
}
