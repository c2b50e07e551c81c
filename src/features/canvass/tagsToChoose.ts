interface NotedTag {
  code: string
  /** Noted at a visit before the latest one, and at that one. */
  earlierFlag?: boolean
  laterFlag?: boolean
  checked?: boolean
}

/** The server alone sets this tag, for a house that calls for a reminder. */
export const ownTag = '10'

/** For `remark-tags`: what was noted at the door before begins ticked. */
export const tagsToChoose = <Tag extends NotedTag>(tags: Tag[] | null) =>
  (tags ?? []).map((tag) => {
    const wasNoted = Boolean(tag.checked || tag.earlierFlag || tag.laterFlag)
    return { ...tag, wasNoted, checked: wasNoted, locked: String(tag.code) === ownTag }
  })
