import { getCallScript } from '@/common/api/calls'
import { fetchSpeedCraft } from '@/common/api/cs'
import { loadAhead } from '@/mixins/loading/loadAhead'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { openPopup, toast } from '@/runtime'

/** Returns a function that shows the script of an activity for canvassers at the door. */
export const useCallScript = (activityCode: string) =>
  useScript('跑楼话术', () => fetchSpeedCraft(activityCode, 2).then(({ data }) => data?.csSupportContent))

/** Returns a function that shows the script of an activity for telephonists. */
export const usePhoneScript = (activityCode: string) => useScript('拨打话术', () => getCallScript(activityCode).then(({ data }) => data))

function useScript(title: string, load: () => Promise<string | null | undefined>): () => Promise<void> {
  return useLoadAndOpen(loadAhead(load), (text) =>
    text ? openPopup(() => import('./call-script.vue'), { title, text }, undefined) : toast('未设置话术'),
  )
}
