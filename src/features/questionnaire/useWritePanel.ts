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
import { useBackQuestion } from '@/mixins/saving/useBackQuestion'
import { useQuietLoad } from '@/mixins/loading/useQuietLoad'
import { useRecord } from '@/mixins/loading/useRecord'
import { longestWait } from '@/mixins/loading/useSettled'
import { toast } from '@/runtime'
import { type AnsweredItem, answersToSend, formItems } from './formAnswers'

/**
 * Holds the form of a questionnaire that staff fill in for a resident, or correct if `loadSaved` returns the saved answers. Until
 * `state` is "ready", nothing can be sent: a form that never loaded would overwrite answers with nothing.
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
  // The display rules and the theme apply only to the form for residents. Here they are only written to the console.
  const logRules = useQuietLoad(getFormLogic, (rules) => console.debug('form rules:', rules))
  const logTheme = useQuietLoad(getFormTheme, (theme) => console.debug('form theme:', theme))

  const { state, load } = useRecord(
    async () => {
      // The description above the questions loads together with them: otherwise it would move the questions under a finger.
      const above = inTime(loadInfo(pKey), longestWait).catch(() => undefined)
      const [{ data: sent }, saved] = await Promise.all([listFormItems(pKey), loadSaved?.(), above])
      const data = formItems(sent ?? [], saved)
      if (!data.length) throw { msg: '暂无问卷内容' }
      form = sent!
      writeData = saved
      own = createOwnWork({ originalData: savedAs(saved) }, { mergeRules: { originalData: ({ formItemId }) => formItemId } })
      return { data }
    },
    { immediate: false, take: (loaded) => (items.value = loaded ?? []) },
  )

  useBackQuestion(() => state.value === 'ready' && own.isChanged({ originalData: answersToSend(items.value, writeData) }))

  function init(): Promise<boolean> {
    void logRules(pKey)
    void logTheme(pKey)
    return load()
  }

  /** Returns the answers to send. While photos are being uploaded, asks the user to wait and returns undefined. */
  function originalData(): WjItemAnswer[] | undefined {
    if (!photos.uploading()) return answersToSend(items.value, writeData)
    void toast('请等待图片上传完成')
  }

  /**
   * Returns the `renew` for the change that sends a correction. It merges the corrections of colleagues, question by question. If this
   * user has corrected the same question, this user's answer stays.
   */
  const renew = <Sent extends { originalData: WjItemAnswer[] }>() =>
    own.renew<Sent>(async () => ({ originalData: savedAs(await loadSaved?.()) }))

  void init()
  return reactive({ pKey, info, items, state, init, originalData, renew })
}

export type WritePanel = ReturnType<typeof useWritePanel>
