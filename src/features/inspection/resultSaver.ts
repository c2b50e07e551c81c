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

type Note = SendingNote<EvalLayerResult>

interface SaverSettings {
  /** Gives the code of a result whose answer got lost, if the server has it. */
  ask: (note: Note, isTaken: (code: string) => boolean) => Promise<string | undefined>
  /** Right before it is sent. */
  noted?: (note: Note) => Promise<void>
  /** The server doesn't take it. */
  refused?: () => Promise<void>
}

/**
 * Saves the result of one form on the server and gives its code. After a lost answer the next try asks first, so that
 * no second result comes of it. To be created once for each form.
 */
export function createResultSaver(where: string | SaverSettings) {
  const { ask, noted, refused }: SaverSettings = typeof where === 'string' ? { ask: (note, isTaken) => askForResult(note, where, isTaken) } : where
  let open: Note | undefined
  let known = ''

  async function save(form: EvalLayerResult): Promise<string> {
    const entered = await withUploadedPhotos(form)
    // An edit, and a result that replaces the one there, may be sent twice.
    if (open?.body.handleCode === '') {
      const arrived = await ask(open, (code) => taken.has(code))
      const sent = open.body
      open = undefined
      if (arrived) {
        taken.add((known = arrived))
        if (isSameBody(sent, entered)) return arrived
      }
    }
    const body = known && entered.handleCode === '' ? { ...entered, handleCode: known } : entered
    open = { at: now(), body }
    await noted?.(open)
    try {
      const { data } = await saveEvalPatResult(body)
      taken.add((known = data || known))
      open = undefined
      return known
    } catch (failure) {
      if (wasRefused(failure)) {
        open = undefined
        await refused?.()
      }
      throw failure
    }
  }

  return Object.assign(save, {
    /** Of a post that nobody has answered. */
    openNote: () => open,
  })
}
