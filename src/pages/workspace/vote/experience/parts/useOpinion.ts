import { reactive, ref } from 'vue'
import type { OpinionCollectConfig, SubjectOnlineConfig } from '@/common/api/pollSettings'
import { toast } from '@/runtime'

/** Pages of the trial vote that may ask for an opinion. */
type OpinionPage = 1 | 2 | 3
export const [onEntry, onBallot, afterVote]: OpinionPage[] = [1, 2, 3]

/** Opinion that a meeting may ask for on a page of its trial vote. `take` receives the meeting's settings. */
export function useOpinion(page: OpinionPage) {
  const config = reactive<OpinionCollectConfig>({ title: '意见征询', desc: '', required: false })
  const isShow = ref(false)
  const isWriteOpinion = ref(false)

  function take(settings: SubjectOnlineConfig | undefined) {
    if (!settings?.opinionCollectSwitch) return
    const { title = config.title, desc = '', required = false } = settings.opinionCollectConfig ?? {}
    Object.assign(config, { title, desc, required })
    isShow.value = (settings.opinionCollectShowPage ?? []).includes(page)
  }

  const written = () => void (isWriteOpinion.value = true)

  /** Returns whether the trial may continue. Shows a toast if the required opinion is missing. */
  function mayGoOn(): boolean {
    const isMissing = config.required && isShow.value && !isWriteOpinion.value
    if (isMissing) void toast(`您暂未填写”${config.title}”，请先填写`)
    return !isMissing
  }

  return reactive({ config, isShow, written, take, mayGoOn })
}

export type Opinion = ReturnType<typeof useOpinion>
