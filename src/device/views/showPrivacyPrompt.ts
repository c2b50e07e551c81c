import { createApp, h } from 'vue'
import PrivacyPrompt from './privacy-prompt.vue'

/** Asks the user to agree to the privacy policy. The prompt is an app of its own, because there is no page yet. */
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
