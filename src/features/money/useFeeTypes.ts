/*
 * Loads the cost types for one setting key and lets the user pick one, keeping the chosen value
 * apart from the options so that its text is looked up afresh whenever either changes.
 */
import { computed, ref, shallowRef } from 'vue'
import { type AmountSettingKey, type AmountSettingOption, getAmountSetting } from '@/common/api/settle'
import { pickOne } from '@/components/multiple-picker/pick'
import { useRecord } from '@/mixins/loading/useRecord'
import { useOnTop } from '@/runtime'

/** Holds the types of costs that a form offers. The first type counts until the user chooses another. */
export function useFeeTypes(key: AmountSettingKey) {
  const options = shallowRef<AmountSettingOption[]>([])
  const feeType = ref<number>()
  const feeTypeText = computed(() => options.value.find(({ value }) => value === feeType.value)?.text)
  const { state, load } = useRecord(() => getAmountSetting(key), {
    take(loaded) {
      options.value = loaded ?? []
      // Loading again keeps a type that is already set; an empty list leaves it undefined.
      feeType.value ??= options.value[0]?.value
    },
  })

  const isOnTop = useOnTop()

  async function chooseFeeType() {
    // Without loaded options the picker waits for `load`, and stays closed if that fails or the
    // user has meanwhile moved on.
    if (state.value !== 'ready' && !((await load()) && isOnTop())) return
    feeType.value =
      (await pickOne({ title: '费用类型', columns: options.value, labelKey: { label: 'text' } }, feeType.value)) ?? feeType.value
  }

  return { feeType, feeTypeText, chooseFeeType }
}
