import { fetchSpeedCraft } from '@/common/api/cs'
import { useLoadAndOpen } from '@/mixins/useLoadAndOpen'
import { openPopup, toast, withBusy } from '@/runtime'

/** Gives what shows the words that canvassers of an activity say at the door. */
export function useCallScript(activityCode: string): () => Promise<void> {
  const load = () => fetchSpeedCraft(activityCode, 2).then(({ data }) => data?.csSupportContent)
  let script = load()
  // One that didn't come is asked for again at the tap.
  const again = () => (script = load())
  script.catch(() => undefined)

  return useLoadAndOpen(
    () => withBusy('', () => script.catch(again)),
    (text) => (text ? openPopup(() => import('./call-script.vue'), { text }, undefined) : toast('未设置话术')),
  )
}
