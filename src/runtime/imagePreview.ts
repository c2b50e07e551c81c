import { openPopup } from './popups'
import { topPage } from './stack'

export interface PreviewOptions {
  urls: string[]
  /** Position or address of the picture shown first. */
  current?: number | string
  longPressActions?: {
    itemList: string[]
    success(choice: { tapIndex: number; index: number }): void
  }
}

let shownPreview: PreviewOptions | undefined

/**
 * Lets the launch replace `previewImage` for the whole app. The other fields are marks of what the launch has installed, so that a
 * second launch installs nothing twice.
 */
export const runtimeObject: { previewImage(options: PreviewOptions): Promise<void>; [mark: string]: unknown } = {
  previewImage(options) {
    shownPreview = options
    return openPopup(() => import('./views/image-preview.vue'), options, undefined)
  },
}

/** Shows pictures on the whole screen. Resolves when the preview has closed. */
export const previewImages = (options: PreviewOptions): Promise<void> => runtimeObject.previewImage(options)

export function closeImagePreview(): void {
  topPage()
    ?.popups.find((popup) => popup.props === shownPreview)
    ?.leave()
}
