import { onShow } from '@/runtime'
import { mergeLoaded } from './mergeLoaded'

/**
 * Updates the presets of a new record whenever the page shows, for instance preset days after a night with the app open. Fields that
 * the user has changed stay. `blank` returns a new record with its present presets.
 */
export function followPresets<Form extends object>(form: Form, blank: () => Form): void {
  const preset = blank()
  onShow(() => mergeLoaded(form, preset, blank()))
}
