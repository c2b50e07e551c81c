import { useChange } from '@/mixins/useChange'
import { navigateTo, useOnTop, usePageTimer } from '@/runtime'
import { type CreatedTag, createTagOnce } from './createTag'
import { askForTagName } from './tagNames'

/** Members are managed on the tag's own page. */
export const openTag = ({ code, name }: CreatedTag) =>
  navigateTo('/pages/workspace/teamwork/modules/tagManage/detail/index', { code, name })

/** For a list of tags: gives what adds one, which then opens to get its members. */
export function useNewTag(reload: () => Promise<unknown>) {
  const { change } = useChange()
  const isOnTop = useOnTop()
  const wait = usePageTimer()

  return async () => {
    const create = createTagOnce()
    const openSoon = (tag: CreatedTag) => wait(() => isOnTop() && openTag(tag), 1500)
    await askForTagName((name) => change({ send: name, busy: '', call: create, changed: openSoon, done: '创建成功', reload }))
  }
}
