import type { StaffTag } from '@/common/api/nodeContents'
import { openPopup } from '@/runtime'

/** Returns the number of people with a tag. */
export const countOf = ({ count, relateUserCount }: StaffTag) => count ?? relateUserCount ?? 0

/** Returns a tag with its number of people, such as "财务(3)". */
export const tagWithCount = (tag: StaffTag) => `${tag.name}(${countOf(tag)})`

/**
 * Asks the user for the name of a tag. `present`: the present name, if the tag has one. The dialog closes once `save` has succeeded.
 */
export const askForTagName = (save: (name: string) => Promise<boolean>, present?: string) =>
  openPopup(
    () => import('@/components/name-dialog/name-dialog.vue'),
    {
      label: '标签名称',
      present,
      focus: true,
      save,
      ...(present === undefined ? { title: '标签名称', missing: '请输入标签名称' } : { title: '编辑标签', missing: '标签名称不能为空' }),
    },
    false,
  )
