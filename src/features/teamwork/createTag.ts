import type { StaffTag } from '@/common/api/nodeContents'
import { createStaffTag, listStaffTags, renameStaffTag } from '@/common/api/staffTags'
import { createSendOnce } from '@/mixins/saving/attempts'
import { useLookUp } from '@/mixins/saving/useLookUp'

export type CreatedTag = Pick<StaffTag, 'code' | 'name'>

/**
 * Returns the options of a change that creates a tag. Call when the form of the tag opens: the tags that exist then are noted, so that
 * the new tag can be found after a lost response.
 */
export const tagCreation = () => ({
  async call(sent: { name: string }): Promise<CreatedTag> {
    const { data: tag } = await createStaffTag(sent)
    // The response has no code, but the server may have created the tag: the look-up in the list decides.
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

/**
 * Returns a function that creates the tag once, and after that only renames the tag. So the user can try again, perhaps with another
 * name, if the members couldn't be added.
 */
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
