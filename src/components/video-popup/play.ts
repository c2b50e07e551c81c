import { openPopup } from '@/runtime'

/** Plays a video above the page, until the user closes the popup. */
export const playVideo = (url: string) => openPopup(() => import('./video-popup.vue'), { url }, undefined)
