import type { Parts } from './realPage'

/** The user's answer to a popup. The file of a page whose popups matter sets this answer. */
export const popup = { answer: async (_props: Parts): Promise<unknown> => undefined }

/** Replaces the app's own `openPopup`. */
export const openPopup = (_load: unknown, props: Parts): Promise<unknown> => popup.answer(props)
