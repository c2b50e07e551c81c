import type { SharedItems } from '@/device/contract'
import { openPopup } from '@/runtime'

/** Offers to send a link to a chat, where the link shows as a card, or to copy the link. */
export const shareLink = (page: SharedItems['page']) => openPopup(() => import('./share-sheet.vue'), { page }, undefined)
