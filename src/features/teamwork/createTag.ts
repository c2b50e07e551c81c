import type { StaffTag } from '@/common/api/nodeContents'
import { createStaffTag, listStaffTags, renameStaffTag } from '@/common/api/staffTags'
import { createSendOnce } from '@/mixins/sendOnce'
import { useNewRecords } from '@/mixins/useNewRecords'

export type CreatedTag = Pick<StaffTag, 'code' | 'name'>

/** Creates one tag, however often it is called: what follows may fail, and is tried again, perhaps under another name. */
export function createTagOnce() {
  const sendOnce = createSendOnce()
  const newTags = useNewRecords(
    async () => (await listStaffTags()).data ?? [],
    ({ code }) => code,
  )
  let tag: CreatedTag | undefined

  const create = (name: string) =>
    sendOnce(name, {
      call: async (sent): Promise<CreatedTag | undefined> => (await createStaffTag({ name: sent })).data,
      find: async (sent) => (await newTags()).find((other) => other.name === sent),
      async replace({ code }, sent) {
        await renameStaffTag({ code, name: sent })
        return { code, name: sent }
      },
    })

  return async (name: string): Promise<CreatedTag> => {
    tag ??= await create(name)
    if (!tag?.code) throw { msg: '创建标签失败' }
    if (tag.name !== name) {
      await renameStaffTag({ code: tag.code, name })
      tag = { ...tag, name }
    }
    return tag
  }
}
