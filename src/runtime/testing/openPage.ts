import { createApp, defineComponent } from 'vue'
import { navigateTo, reLaunch, useLoaders } from '../stack'
import AppWindow from '../views/app-window.vue'

let opened = 0

/** Opens a page that consists of this setup only, above the pages opened before. Returns the result of the setup. */
export async function openPage<Parts>(setup: () => Parts, query: Record<string, string> = {}): Promise<Parts> {
  if (!opened) {
    createApp(AppWindow).mount(document.createElement('div'))
    useLoaders({}, async () => ({ default: () => null }))
    await reLaunch('/pages/main/tabbar/index/index')
  }
  let parts!: Parts
  const component = defineComponent({
    setup() {
      parts = setup()
      return () => null
    },
  })
  useLoaders({}, async () => ({ default: component }))
  await navigateTo('/pages/user/info/info', { ...query, opened: ++opened })
  return parts
}

/** Lets all code run that waits for no timer and no response. */
export const settle = () => new Promise<void>((resolve) => setTimeout(resolve))

/** Creates a promise that the test settles with `answer` or `fail`. */
export function waiting<Value>() {
  let answer!: (value: Value) => void
  let fail!: (reason?: unknown) => void
  const promise = new Promise<Value>((resolve, reject) => {
    answer = resolve
    fail = reject
  })
  return { promise, answer, fail }
}
