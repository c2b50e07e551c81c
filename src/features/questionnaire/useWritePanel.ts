import { reactive, ref, shallowRef } from 'vue'
import {
  getFormLogic,
  getFormTheme,
  getQuestionnaireInfo,
  listFormItems,
  type WjFormItem,
  type WjItemAnswer,
  type WjProjectInfo,
} from '@/common/api/questionnaires'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { inTime } from '@/device/inTime'
import { createOwnWork } from '@/mixins/saving/ownWork'
import { useQuietLoad } from '@/mixins/loading/useQuietLoad'
import { useRecord } from '@/mixins/loading/useRecord'
import { longestWait } from '@/mixins/loading/useSettled'
import { toast } from '@/runtime'
import { type AnsweredItem, answersToSend, formItems } from './formAnswers'

/**
 * The form of a questionnaire that staff fill in for somebody, or correct when `loadSaved` gives what was saved. Until its
 * `state` is "ready" there is nothing to send: a form that never came would overwrite answers with nothing.
 */
export function useWritePanel(pKey: string, loadSaved?: () => Promise<WjItemAnswer[]>) {
  const info = shallowRef<Partial<WjProjectInfo>>({})
  const items = ref<AnsweredItem[]>([])
  let form: WjFormItem[] = []
  let writeData: WjItemAnswer[] | undefined
  const savedAs = (saved?: WjItemAnswer[]) => answersToSend(formItems(form, saved), saved)
  let own = createOwnWork({ originalData: [] as WjItemAnswer[] })
  const photos = useFormPhotos()

  const loadInfo = useQuietLoad(getQuestionnaireInfo, (loaded) => (info.value = loaded ?? {}))
  // Staff see the whole form; what residents see of it is told in the log.
  const logRules = useQuietLoad(getFormLogic, (rules) => console.debug('form rules:', rules))
  const logTheme = useQuietLoad(getFormTheme, (theme) => console.debug('form theme:', theme))

  const { state, load } = useRecord(
    async () => {
      // What stands above the questions comes with them, or it would move them under a finger.
      const above = inTime(loadInfo(pKey), longestWait).catch(() => undefined)
      const [{ data: sent }, saved] = await Promise.all([listFormItems(pKey), loadSaved?.(), above])
      const data = formItems(sent ?? [], saved)
      if (!data.length) throw { msg: '暂无问卷内容' }
      form = sent!
      writeData = saved
      own = createOwnWork({ originalData: savedAs(saved) }, { lists: { originalData: ({ formItemId }) => formItemId } })
      return { data }
    },
    { immediate: false, take: (loaded) => (items.value = loaded ?? []) },
  )

  function init(): Promise<boolean> {
    void logRules(pKey)
    void logTheme(pKey)
    return load()
  }

  /** The answers as they are sent; none while photos are on their way, which the user is told. */
  function originalData(): WjItemAnswer[] | undefined {
    if (!photos.uploading()) return answersToSend(items.value, writeData)
    void toast('请等待图片上传完成')
  }

  /** For the `renew` of a correction: of each question that others have corrected since, this user's own answer stays. */
  const renew = <Sent extends { originalData: WjItemAnswer[] }>() =>
    own.renew<Sent>(async () => ({ originalData: savedAs(await loadSaved?.()) }))

  void init()
  return reactive({ pKey, info, items, state, init, originalData, renew })
}

export type WritePanel = ReturnType<typeof useWritePanel>
