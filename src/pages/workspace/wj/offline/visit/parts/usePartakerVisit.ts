import { reactive, type Ref } from 'vue'
import { addPartakerVisit, listPartakerVisits } from '@/common/api/partakerHouses'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { type DoorPartaker, notePartaker, withCode } from '@/features/canvass/partakerHouse'
import { useDoorVisits } from '@/features/canvass/useDoorVisits'
import { useVisitQuestion } from '@/features/canvass/useUnsavedVisit'
import { takesCode, votedWithCode } from '@/features/canvass/visitOutcomes'
import { useChange } from '@/mixins/saving/useChange'
import { ask } from '@/runtime'
import { blankForm, faultIn, isVisit, partakerVisit } from './partakerVisit'

/** Form for the result of a visit, and its save. */
export function usePartakerVisit(projectKey: string, partaker: Ref<DoorPartaker | undefined>) {
  const form = reactive(blankForm())
  const photos = useFormPhotos()
  const { change } = useChange()

  const visits = useDoorVisits({
    household: () => `${projectKey} ${partaker.value?.id}`,
    result: () => form.visitResult,
    list: async () => partaker.value && (await listPartakerVisits(partaker.value.id)).data,
    isVisit,
  })

  const isEntered = () => Boolean(form.remarks.trim() || form.photos?.length || photos.uploading())
  useVisitQuestion(isEntered)

  /**
   * Returns whether the questionnaire may open. Asks the user if the form has a remark or photos, which would get lost: the answers
   * also record the visit, and this form then closes without a save.
   */
  async function mayLeave(): Promise<boolean> {
    return !isEntered() || (await ask('填写后，此处的备注和图片不会保存，是否继续？')) === 'confirm'
  }

  async function handleSubmit() {
    if (!partaker.value || photos.uploading()) return
    await change({
      send: partakerVisit(form, partaker.value, projectKey),
      check: faultIn,
      busy: '',
      call: (visit) => visits.send(visit, () => addPartakerVisit(visit)),
      attempts: visits.attempts(),
      findOutcome: visits.find,
      latestCounts: true,
      changed(_answer, { partakerId, visitResult, voteCode }) {
        visits.settle()
        notePartaker(partakerId, takesCode(visitResult) ? withCode(voteCode, visitResult === votedWithCode) : {})
      },
      done: '提交成功',
      leave: true,
    })
  }

  return { form, mayLeave, handleSubmit }
}
