import { reactive, type Ref, ref } from 'vue'
import { fetchDoorVisitRules } from '@/common/api/order'
import { type DoorVisit, listElectorVisitRecords, listHouseTagsOf, saveDoorVisit, type VoterHouse } from '@/common/api/pollElectors'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { canGoOn } from '@/common/utils/canGoOn'
import { noteChangedHouses } from '@/features/canvass/changedHouses'
import { addPhrase, removePhrase } from '@/features/canvass/remarkPieces'
import { tagsToChoose } from '@/features/canvass/tagsToChoose'
import { votedWithCode } from '@/features/canvass/visitOutcomes'
import { wasJustMade } from '@/features/canvass/wasJustMade'
import { useChange } from '@/mixins/useChange'
import { useQuietLoad } from '@/mixins/useQuietLoad'
import { ask } from '@/runtime'
import { scannedCodeOf } from '../../parts/scannedCode'
import { blankAppointment, blankForm, type ChosenTag, doorVisit, faultIn, isSameVisit } from './visitForm'

/** What is written down about a visit, and how it is saved. */
export function useVisitForm(subjectCode: string, house: Ref<VoterHouse>) {
  const form = reactive({ ...blankForm(), joinCode: scannedCodeOf(house.value) })
  const appointForm = reactive(blankAppointment())
  const visitRemarks = ref<ChosenTag[]>([])
  const checkJoinCode = ref(false)

  void useQuietLoad(fetchDoorVisitRules, (rules) => (checkJoinCode.value = !!rules?.checkJoinCode))(subjectCode)
  void useQuietLoad(listHouseTagsOf, (tags) => {
    visitRemarks.value = tagsToChoose(tags)
    visitRemarks.value.filter(({ checked }) => checked).forEach(writeRemark)
  })(house.value.houseCode)

  function writeRemark({ text, checked, locked }: ChosenTag) {
    if (!locked) form.remark = (checked ? addPhrase : removePhrase)(form.remark, text)
  }

  function setRemark(tag: ChosenTag) {
    tag.checked = !tag.checked
    writeRemark(tag)
  }

  /** Which vote of the house counts, if it has voted before: this one or not. undefined: the question was closed. */
  async function askForBasis(): Promise<boolean | undefined> {
    if (![3, 4].includes(house.value.joinStatus)) return false
    const answer = await ask({ title: '投票提醒', content: '检测到该业主已存在投票结果，是否以本次投票结果为准？', confirmText: '是', cancelText: '否' })
    return answer === 'confirm' || (answer === 'cancel' ? false : undefined)
  }

  const photos = useFormPhotos()
  const { change } = useChange()

  async function handleSubmit() {
    if (photos.uploading()) return
    let visit!: DoorVisit
    await change({
      async ask() {
        const basis = form.basisFlag && form.visitResult === votedWithCode ? await askForBasis() : false
        if (basis === undefined) return false
        visit = doorVisit(form, appointForm, { house: house.value, subjectCode, tags: visitRemarks.value, basis })
        return canGoOn(faultIn(visit, checkJoinCode.value))
      },
      call: () => saveDoorVisit(visit),
      creates: async () => wasJustMade((await listElectorVisitRecords({ electorCode: house.value.electorCode })).data, isSameVisit(visit)),
      changed: () => noteChangedHouses(house.value.custCode),
      done: '提交成功',
      leave: true,
    })
  }

  return { form, appointForm, visitRemarks, setRemark, askForBasis, handleSubmit }
}
