import type { SharedItems } from '@/device/contract'
import { openPopup } from '@/runtime'

/** Offers to send a link to a WeChat chat, where it shows as a card, or to copy it. */
export const shareLink = (page: SharedItems['page']) => openPopup(() => import('./share-sheet.vue'), { page }, undefined)
