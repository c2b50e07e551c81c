import { computed, ref } from 'vue'
import { fetchPoints, fetchPointsBeingExchanged, fetchPointsExchanged } from '@/common/api/ams'
import { fetchAppConfigTexts } from '@/common/api/app'
import { amountOf } from '@/common/utils/amounts'
import { useFreshData } from '@/mixins/loading/useFreshData'
import { useQuietLoad } from '@/mixins/loading/useQuietLoad'

type Amount = number | ''

const pointsOf = (data: number | string | null | undefined): Amount => amountOf(data) || ''

/** Loads the user's points and their exchanges whenever the page shows. If a load fails, the old numbers stay. */
export function useUserPoints() {
  const allAmount = ref<Amount>('')
  const payingAmount = ref<Amount>('')
  const totalPayAmount = ref<Amount>('')
  const amountTips = ref('')

  const { ensureLoaded } = useFreshData(fetchPoints, (amount) => (allAmount.value = pointsOf(amount)))

  // Loads the points being exchanged; if there are none, the points exchanged so far; if there are none either, a hint.
  useFreshData(fetchPointsBeingExchanged, (amount) => {
    payingAmount.value = pointsOf(amount)
    if (!payingAmount.value) void loadExchanged()
  })
  const loadExchanged = useQuietLoad(fetchPointsExchanged, (amount) => {
    totalPayAmount.value = pointsOf(amount)
    if (!totalPayAmount.value) void loadTips()
  })
  const loadTips = useQuietLoad(
    () => fetchAppConfigTexts({ codes: ['3000'] }),
    (texts) => (amountTips.value = texts?.[0]?.context ?? ''),
  )

  const exchangeText = computed(() => {
    if (Number(payingAmount.value) > 0) return `${payingAmount.value}积分正在兑换`
    return Number(totalPayAmount.value) > 0 ? `您已兑换${totalPayAmount.value}积分` : ''
  })

  return { allAmount, ensureLoaded, exchangeText, amountTips }
}
