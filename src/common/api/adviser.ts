// Requests to the AI adviser. It is a service beside the backend, with its own address, key and form of replies.
import { clientHeaders } from '@/common/utils/request'
import { type RequestFailure, serverErrorText, showThrottledErrorToast } from '@/common/utils/requestFailures'
import { endSessionOf, getToken } from '@/common/utils/session'
import { settings } from '@/config/settings'
import { type HttpRequest, httpRequest, httpStream, type HttpStream } from '@/device/http'

/** The adviser's id and opening text. */
export interface ChatAppProfile {
  id: string
  /** Text whose first line is a greeting. The other lines are suggested questions. */
  prologue?: string | null
}

export interface ChatQuestion {
  message: string
  /** Asks for a new version of the last answer. */
  re_chat: boolean
  stream: true
}

/** A piece of an answer; each comes as a line of JSON. */
export interface ChatStreamRecord {
  /** Id of the whole answer. */
  id?: string | null
  content?: string | null
  is_end?: boolean
}

/** 0 thumb up, 1 thumb down, -1 none. */
export type VoteStatus = -1 | 0 | 1

const host = (url: string) => new URL(url, location.href).origin

/** Returns true if the adviser runs on the backend's own host. Other hosts get no login token and can't end the session. */
const isOwnHost = () => host(settings.aiChatBaseUrl) === host(settings.apiBaseUrl)

function prepare(call: Pick<HttpRequest, 'method' | 'body'>, path: string, takesJson: boolean): HttpRequest {
  const headers = clientHeaders()
  if (!isOwnHost()) delete headers['X-Token']
  headers['Content-Type'] = 'application/json; charset=UTF-8'
  headers.AUTHORIZATION = `application-${settings.aiChatApiKey}`
  if (takesJson) headers.Accept = 'application/json'
  return { ...call, url: settings.aiChatBaseUrl + path, headers }
}

/** Sends a request by `send`, and throws for every status that isn't a success. */
async function aiChatRequest<Answer extends { statusCode: number }>(
  send: (request: HttpRequest) => Promise<Answer>,
  request: HttpRequest,
): Promise<Answer> {
  const token = getToken()
  const answer = await send(request).catch((error: object) => {
    throw Object.assign(error, { __isNetworkError: true } satisfies RequestFailure)
  })
  const { statusCode } = answer
  if (statusCode >= 200 && statusCode < 300) return answer
  const failure: RequestFailure = { statusCode, msg: serverErrorText }
  if (statusCode === 302 && isOwnHost()) {
    endSessionOf(token)
    // No toast: the login page opens, or a newer login has replaced this session.
    failure.__toastHandled = true
  }
  if (statusCode === 500) showThrottledErrorToast(serverErrorText, failure)
  throw failure
}

async function get(path: string): Promise<unknown> {
  const { data } = await aiChatRequest(httpRequest, prepare({ method: 'GET' }, path, true))
  return (data as { data?: unknown } | null)?.data
}

export const fetchChatProfile = () => get('/api/application/profile') as Promise<ChatAppProfile | null | undefined>

/** Returns the id of the new chat. */
export const openChat = (appId: string) => get(`/api/application/${appId}/chat/open`) as Promise<string | null | undefined>

export const askInChat = (chatId: string, question: ChatQuestion): Promise<HttpStream> =>
  aiChatRequest(httpStream, prepare({ method: 'POST', body: question }, `/api/application/chat_message/${chatId}`, true))

export const rateAnswer = (appId: string, chatId: string, messageId: string, vote_status: VoteStatus) =>
  aiChatRequest(
    httpRequest,
    prepare({ method: 'PUT', body: { vote_status } }, `/api/application/${appId}/chat/${chatId}/chat_record/${messageId}/vote`, false),
  )
