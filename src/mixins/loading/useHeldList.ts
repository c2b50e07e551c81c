import { type ComponentPublicInstance, ref } from 'vue'
import type { PagedList, RestartOptions } from '@/components/paged-list/listRun'
import { useOnceShown } from '@/mixins/touch/useOnceShown'
import { beginQuietly, onEvent, onReturn, onShow, useRefreshCircle } from '@/runtime'

/**
 * Keeps a component's list up to date, for instance the list of a tab. When `event` tells of changed records, the list loads again,
 * even while it is hidden. It then begins at its top, or stays at its place if the event carries `{ whole: true }`. With `circle`, the
 * circle of a pull-down shows meanwhile. Give the list `:immediate="false"`, and expose `refresh` (`defineExpose`): the page calls
 * `refresh` for the first load.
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

  // Going back to the list loads nothing, unless the load after the last event has failed. `onReturn` also runs when the user hasn't
  // gone back, for instance because the response to a change got lost. No event tells of such a change, so the list loads again.
  let isBack = false
  onShow((why) => void (isBack = why === 'back'))
  onReturn(() => {
    if (!isBack || isOld) void list.value?.restart({ whole: true })
    isBack = isOld = false
  })
  return { list, refresh }
}
