import { openPopup } from '@/runtime'

/** Plays a video above the page; closed, it stops. */
export const playVideo = (url: string) => openPopup(() => import('./video-popup.vue'), { url }, undefined)
