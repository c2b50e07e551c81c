import { deleteWaitHandleRecords, type EvalFinding, type EvalLayerResult, saveWaitHandleRecord } from '@/common/api/evalResults'
import { findingsOfProject, findSent, resultsIn } from './askServer'
import { saveFinding } from './findingRecords'
import { findingBody, type FindingEntry } from './findingUploads'
import { createFormSender } from './formSender'
import type { EvalWaitHandleRecord, SendingNote } from './localTables'
import { sendOrKeep, userName } from './team'
import { asUploaded, uploadPhotos } from './uploadedPhotos'
import { isSameBody, now, ignoreRefusal } from './uploadQueue'

type Degree = Pick<EvalWaitHandleRecord, 'degreeCode' | 'degreeLabel' | 'degreeUnit' | 'degreeCount'>

/** Returns the user's entries in a finding or result, for a comparison. */
const entered = ({ content, images = [], degreeCode = '', degreeCount = '' }: Partial<EvalLayerResult | (FindingEntry & Degree)>) => [
  content,
  images.map(({ url }) => url),
  String(degreeCode),
  degreeCount,
]

/** Ends the text of a finding with its degree, as in "渗水（严重，3项）": the server stores no degree with a finding. */
function withDegree(form: FindingEntry, { degreeLabel, degreeUnit, degreeCount }: Degree): FindingEntry {
  const count = degreeCount === '' ? '' : `，${degreeCount}${degreeUnit}`
  const ending = degreeLabel && `（${degreeLabel}${count}）`
  return form.content.endsWith(ending) ? form : { ...form, content: form.content + ending }
}

/**
 * Creates the functions that save the finding of a form; each form needs its own. `online` sends the finding to the server, `offline`
 * keeps the finding on this phone until an upload.
 *
 * `asResult`: note of an earlier request that sent these entries as a result and got no response. `online` first asks the server for
 * this result. If the server has the result, no finding is sent, unless the user has edited the entries since. `begunWith`: text with
 * which the finding's form opened, if it differs from the text of the result.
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

  /**
   * Returns the note of the earlier request (`asResult`), unless the user has edited text, photos or degree since that request. After
   * such an edit, the server can't have a result with the present entries.
   */
  const noteOfResult = (form: FindingEntry, degree: Degree) =>
    asResult && isSameBody(entered({ ...asResult.body, content: begunWith }), entered({ ...form, ...degree })) ? asResult : undefined

  const keep = (form: FindingEntry, degree: Degree, assignDataName: string, recordedBy: string): Promise<void> =>
    saveFinding(
      {
        ...findingBody(withDegree(form, degree)),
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
        sending: send.unansweredNote(),
        asResult: noteOfResult(form, degree),
      },
      assignDataName,
    )

  /**
   * Sends the finding to the server, unless the server already has a result with the same content (`asResult`). If another user logs in
   * before the request succeeds, the finding is kept on this phone. Returns the code of the stored record, and the photos with their
   * addresses on the server.
   */
  const online = (form: FindingEntry, degree: Degree, assignDataName: string) =>
    sendOrKeep(
      async () => {
        const note = noteOfResult(form, degree)
        const result = note && (await ignoreRefusal(findSent(resultsIn(form.communityId), note)))
        if (note && !result) asResult = undefined
        return { code: result ?? (await send(withDegree(form, degree))).code, images: form.images.map(asUploaded) }
      },
      (author) => keep(form, degree, assignDataName, author),
    )

  const offline = (form: FindingEntry, degree: Degree, assignDataName: string) => keep(form, degree, assignDataName, userName())

  return { online, offline }
}
