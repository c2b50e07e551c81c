import { type EvalLayerResult, saveEvalPatResult, saveEvalResult } from '@/common/api/evalResults'
import { samePerson } from '@/common/utils/session'
import { resultsIn } from './askServer'
import { createFormSender } from './formSender'
import { uploadPhotos } from './uploadedPhotos'
import { requireSameSender } from './uploadQueue'

const withUploadedPhotos = async (form: EvalLayerResult): Promise<EvalLayerResult> => ({
  ...form,
  images: await uploadPhotos(form.images ?? [], form.assignCode),
})

/**
 * Saves the result of a form with only a verdict, a text and photos. Sending the form again does no harm: the server replaces the
 * earlier result of the same check item at the same place.
 */
export async function saveReplacingResult(form: EvalLayerResult) {
  const stillHere = samePerson()
  const { handleCode: _code, issueLst: _issues, suffix: _suffix, buttonValue, ...body } = await withUploadedPhotos(form)
  requireSameSender(stillHere)
  return saveEvalResult({ ...body, buttonValue: buttonValue || undefined })
}

type Settings = Pick<Parameters<typeof createFormSender<EvalLayerResult, EvalLayerResult>>[0], 'kind' | 'uid' | 'noted' | 'refused'>

/**
 * Creates the function that saves the result of one form on the server; see `createFormSender`. `where`: the community's id, or
 * settings for a lift, which has only one result of each check item.
 */
export const createResultSaver = (where: string | Settings) =>
  createFormSender({
    ...(typeof where === 'string' ? { kind: resultsIn(where) } : where),
    upload: withUploadedPhotos,
    post: async (body) => (await saveEvalPatResult(body)).data || body.handleCode || '',
    replace: async (handleCode, body) => ({ ...body, handleCode }),
  })
