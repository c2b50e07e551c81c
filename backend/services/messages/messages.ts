/*
 * Lists the messages of the calling user and tracks which of them are read. Every handler starts
 * from `own`, so messages of other users can be neither seen nor marked here. The counts are
 * worked out from `isRead` on each call, so marking a message changes them at once.
 */
import type { MessageDetail, MessageEvent } from '@/common/api/advice'
import type { PageOfRows } from '@/common/utils/request'
import { messages } from '../../records/messages/messages'
import { pageOf, service, type Call } from '../../service'

const own = ({ user }: Pick<Call, 'user'>) => messages.filter(({ opId }) => opId === user.opId)
const unread = (call: Pick<Call, 'user'>) => own(call).filter(({ isRead }) => !isRead)

export default service({
  'GET /advice/event/user/list': (call): PageOfRows<MessageEvent> => {
    const { groupCode } = call.query
    return pageOf(
      own(call).filter((message) => !groupCode || message.groupCode === groupCode),
      call.query,
    )
  },

  'GET /advice/event/user/noread/count': (call) => unread(call).length,

  'GET /advice/event/user/noread/group/count': (call) => {
    // The groups come from all own messages, not just unread ones, so a group that is fully read
    // is still listed, with 0.
    const groups = [...new Set(own(call).map(({ groupCode }) => groupCode))]
    return groups.map((groupCode) => ({
      groupCode,
      num: unread(call).filter((message) => message.groupCode === groupCode).length,
    }))
  },

  'POST /advice/event/read': (call) => {
    const message = own(call).find(({ targetEventId }) => targetEventId === Number(call.body.eventId))
    // An unknown id, or one of another user's message, is passed over without an error.
    if (message) message.isRead = 1
  },

  'POST /advice/event/user/all/read': (call) => {
    for (const message of own(call)) message.isRead = 1
  },

  'GET /advice/event/message/detail': (call): MessageDetail | undefined => {
    const message = own(call).find(({ eventCode }) => eventCode === call.query.adviceCode)
    return message && { title: message.title, sendTime: message.executeTime, content: message.content }
  },
})
