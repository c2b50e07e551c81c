import { reactive } from 'vue'
import { addPartakerVisit, listPartakerVisits, type PartakerVisit } from '@/common/api/partakerHouses'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { canGoOn } from '@/common/utils/canGoOn'
import { type DoorPartaker, notePartaker, withCode } from '@/features/canvass/partakerHouse'
import { takesCode, votedWithCode } from '@/features/canvass/visitOutcomes'
import { wasJustMade } from '@/features/canvass/wasJustMade'
import { useChange } from '@/mixins/useChange'
import { blankForm, isSameVisit, partakerVisit } from './partakerVisit'

/** What is written down about a visit, and how it is saved. */
export function usePartakerVisit(projectKey: string) {
  const form = reactive(blankForm())
  const photos = useFormPhotos()
  const { change } = useChange()

  async function handleSubmit(partaker: DoorPartaker) {
    if (photos.uploading()) return
    const visit = partakerVisit(form, partaker, projectKey)
    if (!canGoOn(takesCode(visit.visitResult) && !visit.voteCode && '请输入投票码')) return
    await change({
      send: visit,
      busy: '',
      call: addPartakerVisit,
      creates: async (sent: PartakerVisit) => wasJustMade((await listPartakerVisits(partaker.id)).data, isSameVisit(sent)),
      changed: () => notePartaker(partaker.id, takesCode(visit.visitResult) ? withCode(visit.voteCode, visit.visitResult === votedWithCode) : {}),
      done: '提交成功',
      leave: true,
    })
  }

  return { form, handleSubmit }
}
