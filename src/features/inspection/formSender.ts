import { outcomeOf } from '@/common/utils/requestFailures'
import { samePerson } from '@/common/utils/session'
import { type Attempt, cannotTell, createAttempts } from '@/mixins/saving/attempts'
import { lookAt } from '@/runtime'
import { findSent, noteOf, outcomeStaysUnknown, type RecordKind } from './askServer'
import { changeRows, waitBriefly } from './localStore'
import { type SendingNote, sentRecords } from './localTables'
import { userName } from './team'
import { requireSameSender } from './uploadQueue'

interface Sending<Form, Body> {
  kind: RecordKind<Body>
  /** Id of the record on this phone, if the phone keeps the record, too. */
  uid?: string
  /** Uploads the photos of the form and returns the body to send. */
  upload: (form: Form) => Promise<Body>
  /** Sends the record and returns its code on the server. */
  post: (body: Body) => Promise<string>
  /** Prepares an edited body so that it replaces the record with this code, which an earlier attempt has created. */
  replace: (code: string, body: Body) => Promise<Body>
  /** Called right before the record is sent. */
  noted?: (note: SendingNote<Body>) => Promise<unknown>
  /** Called if the server refuses the record. */
  refused?: () => Promise<unknown>
}

/**
 * Creates the function that sends the record of a form; each form needs its own. The created function returns the record's code and
 * the sent body. If the response to a new record gets lost, the function asks the server before it sends again, so that no duplicate
 * is created.
 */
export function createFormSender<Form, Body extends object>({ kind, uid, upload, post, replace, noted, refused }: Sending<Form, Body>) {
  const attempts = createAttempts<Body>()
  const notes = new Map<Attempt<Body>, SendingNote<Body>>()
  let open: SendingNote<Body> | undefined
  /** Code of the record that an earlier attempt has created. */
  let earlier = ''

  async function send(form: Form): Promise<{ code: string; body: Body }> {
    const stillHere = samePerson()
    const entered: Body = await upload(form)
    const attempt = attempts.begin(entered)
    let sent = entered

    async function call(body: Body): Promise<string> {
      sent = earlier ? await replace(earlier, body) : body
      if (!kind.isEdit?.(sent)) earlier = ''
      open = (await lookAt(() => noteOf(kind, sent))).seen ?? { body: sent, name: userName() }
      requireSameSender(stillHere)
      notes.set(attempt, open)
      await noted?.(open)
      try {
        return await post(sent)
      } catch (failure) {
        if (outcomeOf(failure) === 'refused') {
          earlier = ''
          open = undefined
          await refused?.()
        }
        throw failure
      }
    }

    async function find(_body: Body, tried: Attempt<Body>): Promise<string | undefined> {
      const note = notes.get(tried)
      // Right after the lost response, the list couldn't show more than that nothing has arrived: the user needn't wait for it.
      if (note && outcomeStaysUnknown(note) && !tried.isFollowed) throw cannotTell
      const others = tried.earlier.map((other) => other.sent)
      // If the record of an earlier attempt is known, the next request replaces that record, so it can't create a duplicate. There is
      // nothing to ask the user.
      return note && findSent(kind, note, uid, earlier ? undefined : others)
    }

    const code = await (kind.isEdit?.(entered)
      ? call(entered)
      : attempts.send(attempt, {
          call,
          findOutcome: find,
          replace(found: string, body: Body) {
            earlier = found
            return call(body)
          },
        }))
    open = undefined
    // Notes the code of the stored record. If the response to a similar record gets lost, the app then can't mistake this record for
    // the other one.
    if (code) await waitBriefly(changeRows(async (rows) => rows.put(sentRecords, { code, uid: uid ?? code, data: Date.now() })))
    return { code, body: sent }
  }

  return Object.assign(send, {
    /** Returns the note of a request that the server hasn't answered. */
    unansweredNote: () => open,
  })
}
