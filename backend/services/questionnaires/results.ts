/*
 * Takes in the answers that staff enter for a questionnaire, and lists, shows, corrects and
 * removes results. Both ways of recording look up the questionnaire and pass the code and the
 * answers to `takeResult`; the one for households can then add a visit and send the code to the
 * owner. The other handlers start from a stored result, and `detailOf` makes it readable with its
 * household and worded answers.
 */
import type { WjItemAnswer, WjRecording, WjResult, WjResultDetail, WjResultSearch } from '@/common/api/questionnaires'
import type { PageWithTotal } from '@/common/utils/request'
import { remove } from '../../collection'
import { sendVoteCode } from '../../records/account/sms'
import { ownerNames, ownerPhones } from '../../records/communities/households'
import { typedCode } from '../../records/electors/votes'
import { answeredItems } from '../../records/questionnaires/answerWords'
import { partakerById } from '../../records/questionnaires/partakers'
import { questionnaireByKey } from '../../records/questionnaires/projects'
import {
  filledIn,
  freeVoteCode,
  resultById,
  resultChannels,
  results,
  resultsOf,
  resultsTo,
  takeResult,
  type Result,
  type StoredAnswer,
} from '../../records/questionnaires/results'
import { addPartakerVisit } from '../../records/questionnaires/visits'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * These are positions in `resultChannels`, so they must change together with that list.
 */
const [atTheDoor, byStaff, onPaper] = [2, 3, 4]

/**
 * A result recorded without a partaker has null here. It gets empty names instead of a lookup that
 * has nothing to find.
 */
function detailOf(result: Result): WjResultDetail {
  const { id: resultId, projectKey, partakerId, voteCode, channel } = result
  const household = partakerId === null ? undefined : partakerById(partakerId).household
  return {
    resultId,
    projectKey,
    voteCode,
    channelText: resultChannels[channel],
    partakerName: household ? ownerNames(household) : '',
    houseName: household?.houseName ?? '',
    formItemInfos: answeredItems(result),
  }
}

/**
 * Keeps the id and the value of each answer and drops the text sent along, because `answeredItems`
 * words the answers when they are read. An empty or missing list fails, and in a correction this
 * happens before the assignment, so the old answers stay.
 */
const stored = (answers: WjItemAnswer[] | undefined): StoredAnswer[] =>
  answers?.length ? answers.map(({ formItemId, formItemValue }) => ({ formItemId, formItemValue })) : fail('填写内容为空，请重新填写')

export default service({
  'GET /wj/offline/code/get': ({ query }) => (questionnaireByKey(query.projectKey), freeVoteCode()),

  'POST /wj/project/recording': ({ body, user }: Call<WjRecording>) => {
    const { projectKey } = questionnaireByKey(body.projectKey)
    // The id may come as a number or as text. -1 means that no household is named.
    const partaker = Number(body.partakerId) === -1 ? undefined : partakerById(body.partakerId)
    // Must come before `takeResult`, so that a partaker of another questionnaire doesn't use up
    // the code.
    if (partaker && partaker.projectKey !== projectKey) fail('参与者不在本次问卷范围内')
    const channel = body.visitType === 3 ? atTheDoor : byStaff
    // Comes before the visit and the message, so a code that is refused causes neither. The steps
    // below use the code that is returned, since the typed one may differ in case or spaces.
    const { voteCode } = takeResult(projectKey, {
      status: 3,
      channel,
      partakerId: partaker?.id ?? null,
      voteCode: body.voteCode,
      answers: stored(body.originalData),
    })
    // Without a household there is nobody to visit and no phone to write to.
    if (!partaker) return
    if (body.visitType) addPartakerVisit(partaker, user, { visitType: body.visitType, visitResult: body.visitResult ?? 100, voteCode })
    // Takes the first of the phones joined by slashes: `'a/b'` gives `'a'`. No phones give `''`,
    // and then nothing is sent.
    const [phone] = ownerPhones(partaker.household).split('/')
    if (body.isSend && phone) sendVoteCode(phone, voteCode)
  },

  'POST /wj/project/ticket/result/add': ({ body }: Call<Pick<WjRecording, 'projectKey' | 'voteCode' | 'originalData'>>) => {
    const { projectKey } = questionnaireByKey(body.projectKey)
    takeResult(projectKey, { status: 3, channel: onPaper, voteCode: body.voteCode, answers: stored(body.originalData) })
  },

  'POST /wj/partaker/offline/result/add': ({ body }) => {
    resultById(body.resultId).answers = stored(body.originalData)
  },

  'POST /wj/project/result/page': ({ body }: Call<WjResultSearch>): PageWithTotal<WjResult> => {
    const found = filledIn(resultsTo(questionnaireByKey(body.projectKey))).filter(({ voteCode }) =>
      voteCode.includes(typedCode(body.voteCode)),
    )
    // The last stored results come first. `filter` has made a new array, so `reverse` leaves the
    // shared `results` in order.
    const { data, totalCount: total } = pageOf(found.reverse(), body)
    return {
      data: data.map(({ id, voteCode, channel, createDate }) => ({ id, voteCode, channelText: resultChannels[channel], createDate })),
      total,
    }
  },

  'POST /wj/result/invalid': ({ body }) => {
    const result = resultById(body.resultId)
    // Compares the objects themselves, so exactly the result that was found goes.
    remove(results, (other) => other === result)
  },

  'POST /wj/project/result/detail': ({ body }): WjResultDetail[] => {
    // A result id takes precedence over a partaker id. A partaker can have several filled results,
    // or none, which gives an empty list.
    if (body.resultId) return [detailOf(resultById(body.resultId))]
    return filledIn(resultsOf(partakerById(body.partakerId))).map(detailOf)
  },
})
