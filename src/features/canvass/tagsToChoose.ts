interface NotedTag {
  code: string
  /** Noted at a visit before the latest one; `laterFlag`: noted at the latest visit. */
  earlierFlag?: boolean
  laterFlag?: boolean
  checked?: boolean
}

/** Code of a tag that only the server sets, for a house that calls for a reminder. */
export const ownTag = '10'

/** Prepares tags for `remark-tags`: tags that the server has marked as noted begin ticked. */
export const tagsToChoose = <Tag extends NotedTag>(tags: Tag[] | null) =>
  (tags ?? []).map((tag) => {
    const wasNoted = Boolean(tag.checked || tag.earlierFlag || tag.laterFlag)
    return { ...tag, wasNoted, checked: wasNoted, locked: String(tag.code) === ownTag }
  })
