import type { PageOfRows } from '@/common/utils/request'
import type { User } from './records/account/users'

/**
 * Routes of a service. To add a service, put one file into `services/`: the backend finds all files there.
 *
 *   import type { SmsSignature } from '@/common/api/sms'
 *   import type { PageOfRows } from '@/common/utils/request'
 *   import { smsSignatures } from '../../records/messages/smsSignatures'
 *   import { fail, pageOf, service, type Call } from '../../service'
 *
 *   export default service({
 *     'GET /sms/sign/page': ({ query }): PageOfRows<SmsSignature> =>
 *       pageOf(smsSignatures.filter(({ signName }) => signName.includes(query.signName ?? '')), query),
 *
 *     'POST /sms/sign/rename': ({ body }: Call<Pick<SmsSignature, 'signId' | 'signName'>>) => {
 *       const signature = smsSignatures.find(({ signId }) => signId === body.signId) ?? fail('短信签名不存在')
 *       signature.signName = body.signName
 *     },
 *   })
 *
 * A handler returns the `data` of the reply; `fail` ends the call with a message for the user.
 * `withoutLogin(handler)` also serves callers without a token. Calls and replies have the app's own
 * types, so a field that is renamed on one side doesn't compile on the other.
 *
 * Demo records are in `records/`, with a collection for each kind (see `collection.ts`). Any service may
 * import them, so a change on one page shows on the neighbouring pages. Dates come from `time.ts`.
 * Pictures and documents are in `files/`; `demoFile('avatar.svg')` returns their address.
 */
export type Routes = Record<string, Handler | OpenHandler>

export interface Call<Body = Fields> {
  /** Values of the address, including the named parts of its path ("/chat/:chatId"). All values are text. */
  query: Partial<Record<string, string>>
  body: Body
  user: User
  token: string
  headers: Record<string, string>
  /** Scheme and host that the caller used, without a closing "/". */
  origin: string
}

// Callers may send any fields. A handler that reads many fields names them: `Call<{…}>`.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Fields = Record<string, any>
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Handler = (call: Call<any>) => unknown
type OpenCall<Body> = Omit<Call<Body>, 'user'>

interface OpenHandler {
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  open: (call: OpenCall<any>) => unknown
}

export const service = (routes: Routes): Routes => routes

export const withoutLogin = <Body = Fields>(open: (call: OpenCall<Body>) => unknown): OpenHandler => ({ open })

/** Ends a call with a reply code other than "0000". */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code: string,
    readonly data: unknown,
  ) {
    super(message)
  }
}

export function fail(message: string, code = '9999', data: unknown = null): never {
  throw new Refusal(message, code, data)
}

/** Returns a page of rows as most services answer it. `most`: the largest page that this list allows. */
export function pageOf<Row>(rows: Row[], asked: Fields, most?: number): PageOfRows<Row> {
  const isLarger = most && !(asked.pageSize > 0 && asked.pageSize <= most)
  const { page, size } = cut(rows, asked.pageNo, isLarger ? most : asked.pageSize)
  return { data: page, totalCount: rows.length, totalPage: Math.ceil(rows.length / size) }
}

/** Returns the rows of a page, for services whose replies differ from those of `pageOf`. A size of -1 means all rows. */
export function cut<Row>(rows: Row[], pageNo: unknown = 1, pageSize: unknown = 20) {
  const size = Number(pageSize) > 0 ? Number(pageSize) : Math.max(rows.length, 1)
  const start = (Math.max(Number(pageNo) || 1, 1) - 1) * size
  return { page: rows.slice(start, start + size), size }
}
