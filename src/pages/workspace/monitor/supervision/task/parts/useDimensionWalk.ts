import { computed, reactive, ref, watch } from 'vue'
import type { FormDimension } from '@/features/supervision/formModel'
import { computeDimensionRuntimeStatus } from '@/features/supervision/formValues'
import { normalizeDimensionStatus, type StatusWord } from '@/features/supervision/statusWords'
import type { SupervisionForm } from '@/features/supervision/useSupervisionForm'

/** Shows the dimensions of a form one at a time, without those that the rules hide. */
export function useDimensionWalk({ dimensions, visibleDimensions, values, switches, profile }: SupervisionForm, startCode: string) {
  const code = ref(startCode)
  /** Dimensions that were open in this visit. Their state follows from the entered values, not from the server. */
  const seen = reactive(new Set<string>())

  const placeOf = (asked: string) => dimensions.value.findIndex(({ dimensionCode }) => dimensionCode === asked)

  /** Dimension that the page shows. If the rules hide this dimension, the next visible one follows, or else the last visible one. */
  const current = computed<FormDimension | undefined>(() => {
    const visible = visibleDimensions.value
    const place = placeOf(code.value)
    return (
      visible.find(({ dimensionCode }) => dimensionCode === code.value) ??
      visible.find(({ dimensionCode }) => placeOf(dimensionCode) > place) ??
      visible[visible.length - 1]
    )
  })
  const position = computed(() =>
    visibleDimensions.value.findIndex((dimension) => dimension.dimensionCode === current.value?.dimensionCode),
  )

  watch(
    () => current.value?.dimensionCode,
    (shown) => {
      if (!shown) return
      code.value = shown
      seen.add(shown)
    },
    { immediate: true },
  )

  const neighbour = (steps: number) => visibleDimensions.value[position.value + steps]?.dimensionCode

  function statusOf({ dimensionCode, ...dimension }: FormDimension): StatusWord {
    const entered = () => computeDimensionRuntimeStatus(dimension.fields, { values, switches }, profile)
    return seen.has(dimensionCode) ? entered() : (normalizeDimensionStatus(dimension) ?? entered())
  }

  return { current, position, neighbour, statusOf, show: (asked: string) => void (code.value = asked) }
}
