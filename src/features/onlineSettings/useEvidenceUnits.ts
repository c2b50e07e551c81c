/*
 * Loads the evidence units during setup, and hands the same `load` to `onReturn` to refresh them.
 * Each response passes through `evidenceUnits` before it replaces `units`, whatever its format.
 */
import { ref } from 'vue'
import { getEvidenceChainChannels } from '@/common/api/pollSettings'
import { useQuietLoad } from '@/mixins/loading/useQuietLoad'
import { onReturn } from '@/runtime'
import { type EvidenceUnit, evidenceUnits } from './evidenceUnits'

/** Loads the units that keep the evidence of meetings (1) or surveys (2). */
export function useEvidenceUnits(projectType: 1 | 2) {
  const units = ref<EvidenceUnit[]>([])
  const load = useQuietLoad(
    () => getEvidenceChainChannels(projectType),
    (answer) => (units.value = evidenceUnits(answer)),
  )
  void load()
  onReturn(load)
  return { units, load }
}
