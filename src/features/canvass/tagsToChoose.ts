interface NotedTag {
  code: string
  /** The tag was noted at the latest visit (`laterFlag`), or at one before it (`earlierFlag`). */
  earlierFlag?: boolean
  laterFlag?: boolean
  checked?: boolean
}

/** Code of the tag for doors at which the canvasser needs a reminder. Only the server sets this tag. */
export const reminderTag = '10'

/** Prepares tags for `remark-tags`: tags that the server has marked as noted begin ticked. */
export const tagsToChoose = <Tag extends NotedTag>(tags: Tag[] | null) =>
  (tags ?? []).map((tag) => {
    const wasNoted = Boolean(tag.checked || tag.earlierFlag || tag.laterFlag)
    return { ...tag, wasNoted, checked: wasNoted, locked: String(tag.code) === reminderTag }
  })
