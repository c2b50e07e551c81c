import { computed, reactive, ref, watch } from 'vue'
import type { FormDimension } from '@/features/supervision/formModel'
import { computeDimensionRuntimeStatus } from '@/features/supervision/formValues'
import { normalizeDimensionStatus, type StatusWord } from '@/features/supervision/statusWords'
import type { SupervisionForm } from '@/features/supervision/useSupervisionForm'

/** A form that is filled in dimension by dimension. Those that the rules hide are passed over. */
export function useDimensionWalk({ dimensions, visibleDimensions, values, switches, profile }: SupervisionForm, startCode: string) {
  const code = ref(startCode)
  /** Shown in this visit: what is entered there now tells how they stand. */
  const seen = reactive(new Set<string>())

  const placeOf = (asked: string) => dimensions.value.findIndex(({ dimensionCode }) => dimensionCode === asked)

  /** Where the one that was shown has been hidden, the next one, else the last before it. */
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
