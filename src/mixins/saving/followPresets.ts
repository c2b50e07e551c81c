import { onShow } from '@/runtime'
import { mergeLoaded } from './mergeLoaded'

/**
 * Updates the presets of a new record whenever the page shows, for instance preset days after a night with the app open. Fields that
 * the user has changed stay. `blank` returns a new record with its present presets. `saved` of `useRecordForm` notes that the presets
 * are no entries of the user.
 */
export function followPresets<Form extends object>(form: Form, blank: () => Form, saved?: (presets: Form) => void): void {
  const preset = blank()
  onShow(() => {
    const now = blank()
    mergeLoaded(form, preset, now)
    saved?.(now)
  })
}
