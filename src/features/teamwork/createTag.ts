import type { StaffTag } from '@/common/api/nodeContents'
import { createStaffTag, listStaffTags, renameStaffTag } from '@/common/api/staffTags'
import { createSendOnce } from '@/mixins/saving/attempts'
import { useLookUp } from '@/mixins/saving/useLookUp'

export type CreatedTag = Pick<StaffTag, 'code' | 'name'>

/** How a tag is created, and found again after a lost answer. To be called when its form opens. */
export const tagCreation = () => ({
  async call(sent: { name: string }): Promise<CreatedTag> {
    const { data: tag } = await createStaffTag(sent)
    // It may be there all the same: the list tells.
    if (!tag?.code) throw new Error('no code of the tag')
    return tag
  },
  findOutcome: useLookUp(
    async (): Promise<CreatedTag[] | null> => (await listStaffTags()).data,
    ({ code }) => code,
    (tag, { name }: { name: string }) => tag.name === name,
  ),
  async replaces({ code }: CreatedTag, { name }: { name: string }): Promise<CreatedTag> {
    await renameStaffTag({ code, name })
    return { code, name }
  },
})

/** Creates one tag, however often it is called: what follows may fail, and is tried again, perhaps under another name. */
export function createTagOnce() {
  const sendOnce = createSendOnce()
  const { call, findOutcome, replaces: replace } = tagCreation()
  let tag: CreatedTag | undefined

  return async (name: string): Promise<CreatedTag> => {
    tag ??= await sendOnce({ name }, { call, findOutcome, replace })
    if (tag.name !== name) tag = await replace(tag, { name })
    return tag
  }
}
