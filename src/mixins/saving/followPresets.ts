import { onShow } from '@/runtime'
import { mergeLoaded } from './mergeLoaded'

/**
 * Updates the presets of a new record whenever the page shows, for instance preset days after a night with the app open. Fields that
 * the user has changed stay. `blank` returns a new record with its present presets. If the form belongs to `useRecordForm`, pass its
 * `saved`, so that the new presets don't count as changes of the user.
 */
export function followPresets<Form extends object>(form: Form, blank: () => Form, saved?: (presets: Form) => void): void {
  const preset = blank()
  onShow(() => {
    const now = blank()
    mergeLoaded(form, preset, now)
    saved?.(now)
  })
}
