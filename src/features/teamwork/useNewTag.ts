import type { StaffTag } from '@/common/api/nodeContents'
import { createReopenedForm } from '@/mixins/saving/createReopenedForm'
import { useChange } from '@/mixins/saving/useChange'
import { navigateTo, useOnTop, usePageTimer } from '@/runtime'
import { type CreatedTag, tagCreation } from './createTag'
import { askForTagName } from './tagNames'

/** Opens the page of a tag, on which the user manages its members. */
export const openTag = ({ code, name }: CreatedTag) =>
  navigateTo('/pages/workspace/teamwork/modules/tagManage/detail/index', { code, name })

/** Returns a function that lets the user create a tag, and then opens the page of the tag, so that the user can add members. */
export function useNewTag(listed: () => StaffTag[], reload: () => Promise<unknown>) {
  const reopenedForm = createReopenedForm<{ name: string }, CreatedTag, CreatedTag>(useChange().change)
  const isOnTop = useOnTop()
  const wait = usePageTimer()
  let stayHere = () => {}
  const openSoon = (tag: CreatedTag) => void (stayHere = wait(() => isOnTop() && openTag(tag), 1500))

  return async () => {
    stayHere()
    const { call, ...creation } = tagCreation()
    reopenedForm.begin(creation, listed())
    await askForTagName((name) =>
      reopenedForm.send({ send: { name }, busy: '', call, changed: openSoon, done: '创建成功', noReason: '创建标签失败', reload }),
    )
  }
}
