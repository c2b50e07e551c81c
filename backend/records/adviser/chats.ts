import { collection } from '../../collection'

/** A question to the adviser, and the user's rating of the answer. */
interface ChatRecord {
  id: string
  chatId: string
  question: string
  /** 0 thumb up, 1 thumb down, -1 none. */
  vote_status: number
}

export const chats = collection<{ id: string }>(() => [])
export const chatRecords = collection<ChatRecord>(() => [])
