import { outcomeOf } from '@/common/utils/requestFailures'
import { samePerson } from '@/common/utils/session'
import { type Attempt, createAttempts } from '@/mixins/saving/attempts'
import { lookAt } from '@/runtime'
import { findSent, noteOf, type RecordKind } from './askServer'
import { changeRows, inPassing } from './localStore'
import { type SendingNote, sentRecords } from './localTables'
import { userName } from './team'
import { needSender } from './uploadQueue'

interface Sending<Form, Body> {
  kind: RecordKind<Body>
  /** Of the record on this phone that stands for the same, if there is one. */
  uid?: string
  /** Uploads its photos. */
  upload: (form: Form) => Promise<Body>
  /** Gives the code under which the server has it. */
  post: (body: Body) => Promise<string>
  /** What was changed since a lost answer takes the place of the record that came of it. */
  replace: (code: string, body: Body) => Promise<Body>
  /** Right before it is sent. */
  noted?: (note: SendingNote<Body>) => Promise<unknown>
  /** The server doesn't take it. */
  refused?: () => Promise<unknown>
}

/**
 * Sends the record of one form and gives its code, and what the server has of it. After a lost answer the server is asked, so
 * that no second record comes of it. To be created once for each form.
 */
export function createFormSender<Form, Body extends object>({ kind, uid, upload, post, replace, noted, refused }: Sending<Form, Body>) {
  const attempts = createAttempts<Body>()
  const notes = new Map<Attempt<Body>, SendingNote<Body>>()
  let open: SendingNote<Body> | undefined
  /** What the server has of an earlier try. */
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
      needSender(stillHere)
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
      const others = tried.earlier.map((other) => other.sent)
      // Once it is known which record came of them, that one is corrected: there is nothing to ask the user.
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
    // No other record without an answer may take this one for its own.
    if (code) await inPassing(changeRows(async (rows) => rows.put(sentRecords, { code, uid: uid ?? code, data: Date.now() })))
    return { code, body: sent }
  }

  return Object.assign(send, {
    /** Of a post that nobody has answered. */
    openNote: () => open,
  })
}
