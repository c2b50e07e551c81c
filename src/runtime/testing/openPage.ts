import { createApp, defineComponent } from 'vue'
import { navigateTo, reLaunch, useLoaders } from '../stack'
import AppWindow from '../views/app-window.vue'

let opened = 0

/** Opens a page that holds nothing but this setup, above those opened before, and gives what the setup returns. */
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

/** Lets everything run that waits for nothing else. */
export const settle = () => new Promise<void>((resolve) => setTimeout(resolve))

/** A call whose answer comes when the test says so. */
export function waiting<Value>() {
  let answer!: (value: Value) => void
  let fail!: (reason?: unknown) => void
  const promise = new Promise<Value>((resolve, reject) => {
    answer = resolve
    fail = reject
  })
  return { promise, answer, fail }
}
