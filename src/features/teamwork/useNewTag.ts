import type { StaffTag } from '@/common/api/nodeContents'
import { createTries } from '@/mixins/saving/createTries'
import { useChange } from '@/mixins/saving/useChange'
import { navigateTo, useOnTop, usePageTimer } from '@/runtime'
import { type CreatedTag, tagCreation } from './createTag'
import { askForTagName } from './tagNames'

/** Members are managed on the tag's own page. */
export const openTag = ({ code, name }: CreatedTag) =>
  navigateTo('/pages/workspace/teamwork/modules/tagManage/detail/index', { code, name })

/** For a list of tags: gives what adds one, which then opens to get its members. */
export function useNewTag(listed: () => StaffTag[], reload: () => Promise<unknown>) {
  const tries = createTries<{ name: string }, CreatedTag, CreatedTag>(useChange().change)
  const isOnTop = useOnTop()
  const wait = usePageTimer()
  let stayHere = () => {}
  const openSoon = (tag: CreatedTag) => void (stayHere = wait(() => isOnTop() && openTag(tag), 1500))

  return async () => {
    stayHere()
    const { call, ...creation } = tagCreation()
    tries.begin(creation, listed())
    await askForTagName((name) =>
      tries.send({ send: { name }, busy: '', call, changed: openSoon, done: '创建成功', noReason: '创建标签失败', reload }),
    )
  }
}
