import type { TopicOnlineConfig } from '@/common/api/pollSettings'
import { getStorage, removeStorage, setStorage } from '@/runtime'

const key = 'buttonTextSettingInfo'

/**
 * The topics whose buttons are worded on a page of their own. Once that page has been opened they count there and among
 * the settings, until these are opened anew.
 */
export const topicButtons = {
  read: () => getStorage<TopicOnlineConfig[]>(key) || [],
  put: (topics: TopicOnlineConfig[]) => setStorage(key, topics),
  clear: () => removeStorage(key),
}
