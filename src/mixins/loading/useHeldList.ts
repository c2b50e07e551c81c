import { type ComponentPublicInstance, ref } from 'vue'
import type { PagedList, RestartOptions } from '@/components/paged-list/listRun'
import { useOnceShown } from '@/mixins/touch/useOnceShown'
import { beginQuietly, onEvent, onReturn, onShow, useRefreshCircle } from '@/runtime'

/**
 * Reloads the list of a component that a page shows, for instance as a tab. Give the list `:immediate="false"`, and expose `refresh`
 * (`defineExpose`): the page calls `refresh` for the first load. When `event` tells of changed records, the list loads again, even
 * while it is hidden; with `circle`, the circle of a pull-down shows meanwhile. With `{ whole: true }` in the event, the list stays at
 * its place; otherwise the list begins at its top.
 */
export function useHeldList<Row>(event: string, { circle = false } = {}) {
  const list = ref<PagedList<Row> & Pick<ComponentPublicInstance, '$el'>>()
  const withCircle = useRefreshCircle()
  const onceShown = useOnceShown()

  /**
   * Returns the element of the list; undefined until a page of rows has loaded. Before that there is nothing to scroll, and reading
   * `offsetParent` would cost a layout.
   */
  const elementWithRows = () => (list.value?.shown().pageNo ? (list.value.$el as HTMLElement) : undefined)

  function refresh(pulled = false, { whole }: Pick<RestartOptions, 'whole'> = {}): Promise<boolean | undefined> {
    const restart = async () => list.value?.restart({ whole })
    const element = elementWithRows()
    if (element && !whole) onceShown(element, () => element.closest('[data-page-scroll]')?.scrollTo(0, 0))
    return pulled ? withCircle(restart) : restart()
  }

  // The load is quiet, since the user is still reading the success toast. If the load fails while the list is hidden, the list loads
  // again once the user sees it.
  let isOld = false
  onEvent(event, async (how?: Pick<RestartOptions, 'whole'>) => {
    isOld = (await beginQuietly(() => refresh(circle, how))) === false
    const element = elementWithRows()
    if (isOld && element && !element.offsetParent) onceShown(element, () => void refresh(false, how))
  })

  // Going back to the list loads nothing, unless the last load after an event has failed. `onReturn` also runs after a lost response
  // to a change. No event tells of such a change, so the list loads again.
  let isBack = false
  onShow((why) => void (isBack = why === 'back'))
  onReturn(() => {
    if (!isBack || isOld) void list.value?.restart({ whole: true })
    isBack = isOld = false
  })
  return { list, refresh }
}
