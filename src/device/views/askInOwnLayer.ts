import { type Component, createApp, h } from 'vue'

/** For questions of the phone itself, which lie over all pages and don't belong to any. */
export function askInOwnLayer<Answer>(question: Component): Promise<Answer> {
  const layer = document.body.appendChild(document.createElement('div'))
  return new Promise((resolve) => {
    const app = createApp({
      render: () => h(question, {
        onAnswer(answer: Answer) {
          app.unmount()
          layer.remove()
          resolve(answer)
        },
      }),
    })
    app.mount(layer)
  })
}
