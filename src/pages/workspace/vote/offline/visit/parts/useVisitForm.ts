/*
 * Holds the entries of a visit form and carries them through to the server. The rules and the tags
 * load separately and write into the shared state, so `submit` waits for both before it builds the
 * visit. `change` then checks the visit and calls `saveVisit`, while `visits` supplies the earlier
 * attempts and looks up the outcome.
 */
import { reactive, type Ref, ref } from 'vue'
import { fetchDoorVisitRules } from '@/common/api/order'
import { type DoorVisit, listElectorVisitRecords, listHouseTagsOf, saveDoorVisit, type VoterHouse } from '@/common/api/pollElectors'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { changeHouses } from '@/features/canvass/changedHouses'
import { addPhrase, isOwnRemark, removePhrase } from '@/features/canvass/remarkPieces'
import { tagsToChoose } from '@/features/canvass/tagsToChoose'
import { useDoorVisits } from '@/features/canvass/useDoorVisits'
import { useUnsavedVisit } from '@/features/canvass/useUnsavedVisit'
import { useChange } from '@/mixins/saving/useChange'
import { usePartData } from '@/mixins/loading/usePartData'
import { useSettled } from '@/mixins/loading/useSettled'
import { useWaitForData } from '@/mixins/loading/useWaitForData'
import { scannedCodeOf } from '../../parts/scannedCode'
import { blankAppointment, blankForm, type ChosenTag, correctedVisit, doorVisit, faultIn, isVisit } from './visitForm'

/**
 * Form for the result of a visit, and its save. If the house has voted before, `askForBasis` asks whether the new vote counts instead.
 */
export function useVisitForm(subjectCode: string, house: Ref<VoterHouse>, askForBasis: () => Promise<boolean>) {
  const form = reactive({ ...blankForm(), joinCode: scannedCodeOf(house.value) })
  const appointForm = reactive(blankAppointment())
  const visitRemarks = ref<ChosenTag[]>([])
  const checkJoinCode = ref(false)

  const rules = usePartData(
    () => fetchDoorVisitRules(subjectCode),
    (found) => (checkJoinCode.value = !!found?.checkJoinCode),
  )
  const remarkTags = usePartData(
    () => listHouseTagsOf(house.value.houseCode),
    (tags) => {
      visitRemarks.value = tagsToChoose(tags)
      // Tags that arrive already checked put their phrases into the remark, as if the user had
      // chosen them.
      visitRemarks.value.filter(({ checked }) => checked).forEach(writeRemark)
    },
  )

  function writeRemark({ text, checked, locked }: ChosenTag) {
    // Locked tags never change the remark.
    if (!locked) form.remark = (checked ? addPhrase : removePhrase)(form.remark, text)
  }

  function setRemark(tag: ChosenTag) {
    // Must come first: `writeRemark` adds or removes the phrase according to the new state.
    tag.checked = !tag.checked
    writeRemark(tag)
  }

  const waitFor = useWaitForData()
  const photos = useFormPhotos()
  const { change } = useChange()
  // Read once, so the visits and the unsaved entries stay with this household even if `house` gets
  // a new value.
  const { electorCode } = house.value
  const visits = useDoorVisits({
    household: () => electorCode,
    result: () => form.visitResult,
    list: async () => (await listElectorVisitRecords({ electorCode })).data,
    isVisit,
  })

  const { isUnsaved, trackSave } = useUnsavedVisit(form, {
    household: () => electorCode,
    // A photo that is still uploading isn't in the form yet, but counts as an entry.
    isEntered: () =>
      photos.uploading() || form.photoRecord.length > 0 || appointForm.appointFlag || isOwnRemark(form.remark, visitRemarks.value),
  })

  const saveVisit = (visit: DoorVisit) =>
    changeHouses([visit.visitCustCode], async () => {
      // Asks only if the visit carries the flag; the answer then replaces the flag in the data
      // that is sent.
      const basisFlag = visit.basisFlag && (await askForBasis())
      return visits.send(visit, () => saveDoorVisit({ ...visit, basisFlag }))
    })

  async function submit(): Promise<boolean> {
    // Stops before anything is built or sent, as the visit would lack the photo.
    if (photos.uploading()) return false
    // Until the rules have loaded, `checkJoinCode` is false, and the tags may still add phrases to
    // the remark.
    await waitFor(rules, remarkTags)
    return change({
      send: doorVisit(form, appointForm, { house: house.value, subjectCode, tags: visitRemarks.value }),
      check: (visit) => faultIn(visit, checkJoinCode.value),
      renew: isUnsaved.value ? visits.leaveOutOthers : undefined,
      call: saveVisit,
      attempts: visits.attempts(),
      // A visit found on the server becomes the result; otherwise the result is falsy.
      findOutcome: async (visit, attempt) => (await visits.find(visit, attempt)) && visit,
      // The corrected visit takes the same path as a first save, so the question about the basis
      // may come up again.
      replaces: async (earlier, visit): Promise<unknown> => saveVisit(correctedVisit(visit, earlier)),
      changed: visits.settle,
      done: '提交成功',
      leave: true,
    })
  }

  return {
    form,
    appointForm,
    visitRemarks,
    hasTags: useSettled([remarkTags.state]),
    setRemark,
    isUnsaved,
    handleSubmit: () => trackSave(submit),
  }
}
