import { deleteWaitHandleRecords, type EvalFinding, type EvalLayerResult, saveWaitHandleRecord } from '@/common/api/evalResults'
import { findingsOfProject, findSent, resultsIn } from './askServer'
import { saveFinding } from './findingRecords'
import { findingBody, type FindingEntry } from './findingUploads'
import { createFormSender } from './formSender'
import type { EvalWaitHandleRecord, SendingNote } from './localTables'
import { keptUnlessSent, userName } from './team'
import { asUploaded, uploadPhotos } from './uploadedPhotos'
import { isSameBody, now, ignoreRefusal } from './uploadQueue'

const saidAndShown = ({ content, images = [] }: { content: string; images?: { url: string }[] }) => [content, images.map(({ url }) => url)]

type Degree = Pick<EvalWaitHandleRecord, 'degreeCode' | 'degreeLabel' | 'degreeUnit' | 'degreeCount'>

/**
 * Saves the finding of one form, on the server or on this phone. To be created once for each form. `asResult`: it was sent as
 * a result before, and the server may have that one; then there is nothing left to save. `begunWith`: the text that this result
 * became as a finding, where it differs.
 */
export function createFindingSaver(asResult?: SendingNote<EvalLayerResult>, begunWith = asResult?.body.content ?? '') {
  const send = createFormSender<FindingEntry, EvalFinding>({
    kind: findingsOfProject(),
    upload: async (form) => findingBody({ ...form, images: await uploadPhotos(form.images, form.assignCode) }),
    post: async (body) => (await saveWaitHandleRecord(body)).data ?? '',
    async replace(code, body) {
      await deleteWaitHandleRecords([code])
      return body
    },
  })

  /** What was changed since it was sent is in no result yet. */
  const noteOfResult = (form: FindingEntry) =>
    asResult && isSameBody(saidAndShown({ ...asResult.body, content: begunWith }), saidAndShown(form)) ? asResult : undefined

  const keep = (form: FindingEntry, degree: Degree, assignDataName: string, recordedBy: string): Promise<void> =>
    saveFinding(
      {
        ...findingBody(form),
        images: form.images.map(asUploaded),
        voices: [],
        videos: [],
        ...degree,
        createTime: now(),
        recordedBy,
        buttonValue: 0,
        scoreLimit: 5,
        scoreValue: 5,
        status: false,
        sending: send.openNote(),
        asResult: noteOfResult(form),
      },
      assignDataName,
    )

  /** Gives the finding's code, and its photos as the server has them. */
  const online = (form: FindingEntry, degree: Degree, assignDataName: string) =>
    keptUnlessSent(
      async () => {
        const note = noteOfResult(form)
        const result = note && (await ignoreRefusal(findSent(resultsIn(form.communityId), note)))
        if (note && !result) asResult = undefined
        return { code: result ?? (await send(form)).code, images: form.images.map(asUploaded) }
      },
      (author) => keep(form, degree, assignDataName, author),
    )

  const offline = (form: FindingEntry, degree: Degree, assignDataName: string) => keep(form, degree, assignDataName, userName())

  return { online, offline }
}
