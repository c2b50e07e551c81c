import { onScopeDispose, reactive, ref } from 'vue'
import { askInChat, type ChatStreamRecord, fetchChatProfile, openChat, rateAnswer, type VoteStatus } from '@/common/api/adviser'
import { type AiUsageGate, consumeAiToken } from '@/common/api/setting'
import { sayFailure } from '@/common/utils/requestFailures'
import { personalToast } from '@/common/utils/session'
import type { HttpStream } from '@/device/http'
import { toast, useLatest, usePageTimer, withBusy } from '@/runtime'
import { createRecordReader } from './answerRecords'
import { readPrologue } from './suggestions'

const TYPING_MS = 50
const closedText = '该服务正在维护，暂停使用'

export interface ChatMessage {
  index: number
  /** `send`: a question. `receive`: an answer or a notice. */
  type: 'send' | 'receive'
  /** Id of the answer on the server. A question has the id of its first answer. */
  messageId: string
  /** Only answers have a `vote_status`. */
  content: { message: string; vote_status?: VoteStatus }
}

/** Chat with the adviser. The chat ends when its page closes. */
export function useAdviser() {
  const begin = useLatest()
  const wait = usePageTimer()
  const say = personalToast()

  const prologue = ref(readPrologue())
  const messages = ref<ChatMessage[]>([])
  /** `true` from the tap until the first part of the answer arrives, or the question fails. */
  const loading = ref(false)
  /** `true` while the answer is being typed on the screen. */
  const answering = ref(false)

  let appId = ''
  let chatId = ''
  let lastIndex = 0
  let isRating = false
  let stream: HttpStream | undefined
  let gone = false
  onScopeDispose(() => {
    gone = true
    stream?.close()
  })

  async function handleQueryChatAppInfo() {
    const profile = await fetchChatProfile()
    appId = profile?.id ?? ''
    prologue.value = readPrologue(profile?.prologue)
  }
  withBusy('加载中', handleQueryChatAppInfo).catch(() => undefined)

  function add(type: ChatMessage['type'], content: ChatMessage['content']): ChatMessage {
    const message = reactive<ChatMessage>({ index: ++lastIndex, type, messageId: '', content })
    messages.value.push(message)
    return message
  }

  /** Returns the reason why the adviser can't be asked now, or undefined. */
  const refusalOf = (gate?: AiUsageGate | null) =>
    !gate ? closedText : gate.open && gate.accessAllowed ? undefined : gate.limitText || closedText

  /** Asks a question; without `question`, the last question once more. `entered` runs when the question appears among the messages. */
  async function handlePreSendMessage(question?: string, entered?: () => void) {
    if (loading.value || answering.value) return void toast('正在回答您的问题，请稍后')
    const isLatest = begin()
    loading.value = true
    try {
      const gate = await consumeAiToken().catch(() => undefined)
      if (!isLatest()) return
      const refusal = refusalOf(gate?.data)
      if (refusal) return void add('receive', { message: refusal })
      // Loads the adviser's profile if its first load has failed.
      if (!appId) await handleQueryChatAppInfo()
      chatId ||= (await openChat(appId)) || ''
      if (!chatId) throw { msg: closedText }
      if (!isLatest()) return
      await handleSendMessage(question, entered)
    } catch (failure) {
      if (isLatest()) sayFailure(failure)
    } finally {
      loading.value = answering.value = false
    }
  }

  async function handleSendMessage(text?: string, entered?: () => void) {
    const question = text === undefined ? undefined : add('send', { message: text })
    if (question) entered?.()
    else messages.value.pop()
    const asked = question ?? messages.value.filter(({ type }) => type === 'send').pop()!
    const answer = add('receive', { message: '', vote_status: -1 })

    /** Types the text of a record: the first character at once, the others one by one. */
    async function type({ id, content }: ChatStreamRecord) {
      answering.value = true
      loading.value = false
      answer.messageId ||= id ?? ''
      if (question) question.messageId = answer.messageId
      for (const [place, character] of [...(content ?? '')].entries()) {
        if (place) await new Promise<void>((resolve) => wait(resolve, TYPING_MS))
        answer.content.message += character
      }
    }

    await receive({ message: asked.content.message, re_chat: !question, stream: true }, type).catch((error) =>
      console.warn('handleSendMessage中的错误：', error),
    )
    if (!answer.content.message) answer.content = { message: closedText }
  }

  /**
   * Reads the answer as fast as it arrives, while the screen shows it character by character. If the connection breaks, the text that
   * has arrived still appears in full.
   */
  async function receive(question: Parameters<typeof askInChat>[1], type: (record: ChatStreamRecord) => Promise<void>) {
    const current = (stream = await askInChat(chatId, question))
    if (gone) return current.close()
    const reader = createRecordReader()
    let typed = Promise.resolve()
    for (let isEnd = false; !isEnd;) {
      const chunk = await current.read().catch((error) => console.warn('handleSendMessage中的错误：', error))
      const records = chunk ? reader.take(chunk) : reader.end()
      const last = records.findIndex(({ is_end }) => is_end) + 1
      isEnd = !chunk || last > 0
      for (const record of records.slice(0, last || undefined)) typed = typed.then(() => type(record))
    }
    current.close()
    await typed
  }

  async function rate({ messageId }: ChatMessage, vote_status: VoteStatus) {
    await rateAnswer(appId, chatId, messageId, vote_status)
    for (const { type, messageId: id, content } of messages.value)
      if (type === 'receive' && id === messageId) content.vote_status = vote_status
  }

  /** Rates an answer. A second tap on the same thumb removes the rating. */
  async function handleSetFeedback(answer: ChatMessage, vote_status: 0 | 1) {
    if (isRating) return
    isRating = true
    const isTakenBack = answer.content.vote_status === vote_status
    try {
      if (answer.content.vote_status !== -1) await rate(answer, -1)
      if (!isTakenBack) await rate(answer, vote_status)
    } catch {
      if (!isTakenBack) void say('设置反馈失败啦')
    } finally {
      isRating = false
    }
  }

  return { prologue, messages, loading, answering, handlePreSendMessage, handleSetFeedback }
}
