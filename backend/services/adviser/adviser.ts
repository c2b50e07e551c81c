import type { ChatAppProfile, ChatQuestion, ChatStreamRecord, VoteStatus } from '@/common/api/adviser'
import type { AiUsageGate } from '@/common/api/setting'
import { chatRecords, chats } from '../../records/adviser/chats'
import { answerTo, prologue } from '../../records/adviser/knowledge'
import { fail, service, withoutLogin } from '../../service'

const appId = 'adviser'

/** Refuses calls without an application's key: the chat service doesn't know the users. */
const forApplications = <Body>(answer: (call: { query: Partial<Record<string, string>>; body: Body }) => unknown) =>
  withoutLogin<Body>((call) =>
    call.headers.authorization?.startsWith('application-') ? answer(call) : new Response('{"code":401}', { status: 401 }),
  )

/** Splits an answer into records of a few characters. The last record is empty. */
function* recordsOf(id: string, answer: string): Generator<ChatStreamRecord> {
  const characters = [...answer]
  for (let start = 0; start < characters.length; start += 3)
    yield { id, content: characters.slice(start, start + 3).join(''), is_end: false }
  yield { id, content: '', is_end: true }
}

// Writes a record as a line. As in the real service, some lines aren't marked as data, and some are followed by a blank line.
const lineOf = (record: ChatStreamRecord, place: number) =>
  `${place % 4 === 2 ? '' : 'data: '}${JSON.stringify(record)}\n${place % 3 ? '\n' : ''}`

/** Streams a text in pieces that end anywhere, within a line or within a character, as on a real network. */
function streamed(text: string): Response {
  const bytes = new TextEncoder().encode(text)
  const sizes = [40, 97, 211, 23, 150]
  let sent = 0
  let count = 0
  const body = new ReadableStream<Uint8Array>({
    async pull(stream) {
      await new Promise((resolve) => setTimeout(resolve, 30))
      const end = sent + sizes[count++ % sizes.length]
      stream.enqueue(bytes.slice(sent, end))
      sent = end
      if (sent >= bytes.length) stream.close()
    },
  })
  return new Response(body, { headers: { 'Content-Type': 'text/event-stream; charset=UTF-8', 'Cache-Control': 'no-cache' } })
}

export default service({
  'POST /sec/openai/token/consume': (): AiUsageGate => ({ open: true, accessAllowed: true, limitText: '' }),

  'GET /api/application/profile': forApplications((): ChatAppProfile => ({ id: appId, prologue })),

  'GET /api/application/:appId/chat/open': forApplications(({ query }) => {
    if (query.appId !== appId) fail('应用不存在')
    const id = `chat-${chats.length + 1}`
    chats.push({ id })
    return id
  }),

  'POST /api/application/chat_message/:chatId': forApplications<ChatQuestion>(({ query, body }) => {
    const chat = chats.find(({ id }) => id === query.chatId) ?? fail('对话不存在')
    const record = { id: `answer-${chatRecords.length + 1}`, chatId: chat.id, question: body.message, vote_status: -1 }
    chatRecords.push(record)
    const answer = (body.re_chat ? '换个说法：' : '') + answerTo(body.message)
    return streamed(Array.from(recordsOf(record.id, answer), lineOf).join(''))
  }),

  'PUT /api/application/:appId/chat/:chatId/chat_record/:recordId/vote': forApplications<{ vote_status: VoteStatus }>(({ query, body }) => {
    const record = chatRecords.find(({ id, chatId }) => id === query.recordId && chatId === query.chatId) ?? fail('回答不存在')
    record.vote_status = body.vote_status
  }),
})
