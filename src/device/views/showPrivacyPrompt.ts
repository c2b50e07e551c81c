import { createApp, h } from 'vue'
import PrivacyPrompt from './privacy-prompt.vue'

/** Asks before there is any page, so it draws itself. */
export function showPrivacyPrompt(): Promise<boolean> {
  const layer = document.body.appendChild(document.createElement('div'))
  return new Promise((resolve) => {
    const prompt = createApp(() =>
      h(PrivacyPrompt, {
        onAnswer(agreed) {
          prompt.unmount()
          layer.remove()
          resolve(agreed)
        },
      }),
    )
    prompt.mount(layer)
  })
}
