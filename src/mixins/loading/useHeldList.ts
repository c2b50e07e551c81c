import { type ComponentPublicInstance, ref } from 'vue'
import type { PagedList } from '@/components/paged-list/listRun'
import { useOnceShown } from '@/mixins/touch/useOnceShown'
import { beginQuietly, onEvent, onReturn, onShow, useRefreshCircle } from '@/runtime'

/**
 * A list that is a tab of a page, or a page of its own: give it `:immediate="false"` and offer `refresh` to whoever holds it,
 * who also says when it loads first. The event of those who change its records loads it again, also while it is hidden;
 * with `circle` as after a pull-down.
 */
export function useHeldList<Row>(event: string, { circle = false } = {}) {
  const list = ref<PagedList<Row> & Pick<ComponentPublicInstance, '$el'>>()
  const withCircle = useRefreshCircle()
  const onceShown = useOnceShown()

  /** Before the first rows there is nothing to scroll, and the question would cost a layout of its own. */
  const elementWithRows = () => (list.value?.run().pageNo ? (list.value.$el as HTMLElement) : undefined)

  function refresh(pulled = false): Promise<boolean | undefined> {
    const restart = async () => list.value?.restart()
    const element = elementWithRows()
    if (element) onceShown(element, () => element.closest('[data-page-scroll]')?.scrollTo(0, 0))
    return pulled ? withCircle(restart) : restart()
  }

  // The user is reading that his change was done. What fails meanwhile is loaded again once he sees the list.
  let isOld = false
  onEvent(event, async () => {
    isOld = (await beginQuietly(() => refresh(circle))) === false
    const element = elementWithRows()
    if (isOld && element && !element.offsetParent) onceShown(element, () => void refresh())
  })

  // The way back alone loads nothing, unless that has failed. Where the answer to a change got lost, no event tells of it.
  let isBack = false
  onShow((why) => void (isBack = why === 'back'))
  onReturn(() => {
    if (!isBack || isOld) void list.value?.restart({ whole: true })
    isBack = isOld = false
  })
  return { list, refresh }
}
