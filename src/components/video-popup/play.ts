import { openPopup } from '@/runtime'

/** Plays a video in a popup above the page. */
export const playVideo = (url: string) => openPopup(() => import('./video-popup.vue'), { url }, undefined)
