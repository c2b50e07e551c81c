import type { TopicOnlineConfig } from '@/common/api/pollSettings'
import { handOver } from '@/runtime'

/** Passes the topics to the page that edits the texts of their buttons, and back. */
export const topicButtons = handOver<TopicOnlineConfig[]>('buttonTextSettingInfo')
