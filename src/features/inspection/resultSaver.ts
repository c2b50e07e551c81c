import { type EvalLayerResult, saveEvalPatResult, saveEvalResult } from '@/common/api/evalResults'
import { uploadKeptPhotos } from '@/common/upload/formPhotos'
import { monthFolder } from '@/common/upload/oss/oss'
import { askForResult } from './askServer'
import type { SendingNote } from './localTables'
import { photosPath } from './resultRules'
import { isSameBody, now, wasRefused } from './uploadQueue'

const withUploadedPhotos = async (form: EvalLayerResult): Promise<EvalLayerResult> =>
  ({ ...form, images: await uploadKeptPhotos(form.images ?? [], monthFolder(photosPath(form.assignCode))) })

/** Saves the result of a form that knows neither codes nor issues. It replaces the one at its place, so it may be sent twice. */
export async function saveReplacingResult(form: EvalLayerResult) {
  const { handleCode: _code, issueLst: _issues, suffix: _suffix, buttonValue, ...body } = await withUploadedPhotos(form)
  return saveEvalResult({ ...body, ...(buttonValue && { buttonValue }) })
}

/** Results that a form of this run knows for its own. */
const taken = new Set<string>()

/**
 * Saves the result of one form on the server and gives its code. After a lost answer the next try asks first, so that
 * no second result comes of it. To be created once for each form.
 */
export function createResultSaver(communityId: string) {
  let open: SendingNote<EvalLayerResult> | undefined
  let known = ''

  return async (form: EvalLayerResult): Promise<string> => {
    const entered = await withUploadedPhotos(form)
    // An edit, and a result that replaces the one there, may be sent twice.
    if (open?.body.handleCode === '') {
      const arrived = await askForResult(open, communityId, (code) => taken.has(code))
      const sent = open.body
      open = undefined
      if (arrived) {
        taken.add((known = arrived))
        if (isSameBody(sent, entered)) return arrived
      }
    }
    const body = known && entered.handleCode === '' ? { ...entered, handleCode: known } : entered
    open = { at: now(), body }
    try {
      const { data } = await saveEvalPatResult(body)
      taken.add((known = data || known))
      open = undefined
      return known
    } catch (failure) {
      if (wasRefused(failure)) open = undefined
      throw failure
    }
  }
}
