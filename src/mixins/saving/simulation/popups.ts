import type { Parts } from './realPage'

/** What the user does with a popup that opens; a page whose popups matter says so. */
export const popup = { answer: async (_props: Parts): Promise<unknown> => undefined }

/** Takes the place of the app's own. */
export const openPopup = (_load: unknown, props: Parts): Promise<unknown> => popup.answer(props)
