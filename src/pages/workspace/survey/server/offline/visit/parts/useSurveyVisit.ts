/*
 * Keeps the form for one door visit and saves it. The house decides what loads: its house code
 * selects the remark tags, and its participant code the list of visits. A tapped tag changes the
 * remark text and is remembered apart from the loaded tags; both together give the tags on
 * display. A save waits for the tags, builds the visit from the form and passes through the hooks
 * of the visit list.
 */
import { computed, reactive, type Ref, shallowRef } from 'vue'
import { listParticipantVisits } from '@/common/api/wjAnswers'
import { addSurveyDoorVisit, listRemarkTagsOfHouse } from '@/common/api/wjParticipants'
import { useFormPhotos } from '@/common/upload/formPhotos'
import { changeHouses } from '@/features/canvass/changedHouses'
import { isOwnRemark } from '@/features/canvass/remarkPieces'
import { useDoorVisits } from '@/features/canvass/useDoorVisits'
import { useUnsavedVisit } from '@/features/canvass/useUnsavedVisit'
import { takesCode } from '@/features/canvass/visitOutcomes'
import type { SurveyParticipant } from '@/features/survey/participant'
import { normalizeSurveyVisitRecord } from '@/features/survey/visitRecords'
import { useChange } from '@/mixins/saving/useChange'
import { usePartData } from '@/mixins/loading/usePartData'
import { useWaitForData } from '@/mixins/loading/useWaitForData'
import { participantCard } from './participantCard'
import { blankForm, faultIn, type HouseVisitTag, houseVisitTags, isVisit, remarkAfter, surveyVisit } from './surveyVisit'

/** Form for the result of a visit, and its save. */
export function useSurveyVisit(surveyCode: string, house: Ref<SurveyParticipant>) {
  const form = reactive(blankForm())

  // Each load replaces the whole list, so a shallow ref is enough to recompute `tags`.
  const sentTags = shallowRef<HouseVisitTag[]>([])
  const remarkTags = usePartData(
    async () => (house.value.houseCode ? listRemarkTagsOfHouse(house.value.houseCode) : { data: [] }),
    (sent) => (sentTags.value = houseVisitTags(sent)),
  )
  const { state: tagState, load: loadTags } = remarkTags

  // Tags that the user has tapped. They keep their state when the tags load again together with the house.
  const tapped = reactive(new Map<string, boolean>())
  // Tags without a code are told apart by their text.
  const nameOf = ({ code, text }: HouseVisitTag) => code || text
  // A tap wins over the loaded state. With `??`, a stored `false` counts too: a tag loaded as
  // checked and tapped once stays unchecked after a reload.
  const tags = computed(() => sentTags.value.map((tag) => ({ ...tag, checked: tapped.get(nameOf(tag)) ?? tag.checked })))

  function toggleTag(tag: HouseVisitTag) {
    // `tag` must come from `tags`, because `checked` has to hold the state on display before the
    // tap.
    form.remark = remarkAfter(form.remark, tag)
    tapped.set(nameOf(tag), !tag.checked)
  }

  function chooseResult(result: number) {
    form.visitResult = result
    // Otherwise a code typed for an earlier result would stay in the form.
    if (!takesCode(result)) form.joinCode = ''
  }

  const waitFor = useWaitForData()
  const photos = useFormPhotos()
  const { change } = useChange()
  const visits = useDoorVisits({
    household: () => house.value.participantCode,
    result: () => form.visitResult,
    async list() {
      const { data } = await listParticipantVisits(house.value.participantCode)
      return data && normalizeSurveyVisitRecord(data)
    },
    isVisit,
  })

  const { isUnsaved, trackSave } = useUnsavedVisit(form, {
    household: () => house.value.participantCode,
    isEntered: () => photos.uploading() || form.visitImages.length > 0 || isOwnRemark(form.remark, tags.value),
  })

  async function submit(): Promise<boolean> {
    if (photos.uploading()) return false
    // The tags are an input of `surveyVisit` below, so the visit can't be built before they have
    // loaded.
    await waitFor(remarkTags)
    const { participantCode, custCode } = house.value
    return change({
      send: surveyVisit(form, { surveyCode, custCode, tags: tags.value }),
      check: faultIn,
      busy: '',
      renew: isUnsaved.value ? visits.leaveOutOthers : undefined,
      // `visits.send` gets the request as a function, so the request starts only when that
      // function is called.
      call: (visit) => changeHouses([custCode], () => visits.send(visit, () => addSurveyDoorVisit(visit))),
      attempts: visits.attempts(),
      findOutcome: visits.find,
      latestCounts: true,
      changed: visits.settle,
      done: '提交成功',
      leave: participantCard(surveyCode, participantCode, custCode),
    })
  }

  // The save is handed out only through `trackSave`, which needs the boolean result of `submit`.
  return { form, tags, tagState, loadTags, toggleTag, chooseResult, isUnsaved, handleSubmit: () => trackSave(submit) }
}
