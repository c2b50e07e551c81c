/*
 * Describes to `edits` how the summary form is edited and submitted, with each entry of
 * `lines('summarize')` as two parts: the summary's own and one member's.
 */
import { projectSummaries } from '../../../../../../backend/records/teamwork/projectSummaries'
import SummaryForm from '@/pages/workspace/teamwork/items/summary/index.vue'
import { edits, lines } from '../../edits'
import { realPage } from '../../realPage'

type Member = { userCode: string; tagValue: string; summarize?: string | null }
/**
 * Takes the first project only; an empty list would throw here, at import.
 */
const [{ projectCode, memberSummarizeList }] = projectSummaries as [(typeof projectSummaries)[number]]
const [{ userCode, tagValue }] = memberSummarizeList as [Member]

/** What is said of one member, on the form and in the summary alike. */
const ofMember = Object.entries(lines('summarize')).map(([name, { read, change, by }]) => {
  // `members` wins over the stored list if both exist. Without a matching row, the result is a new
  // object that belongs to neither list.
  const member = ({ members, memberSummarizeList: stored }: Partial<Record<string, Member[]>>) =>
    (members ?? stored ?? []).find((one) => one.userCode === userCode && one.tagValue === tagValue) ?? {}
  // Without the suffix, the summary's own lines would overwrite these in `parts`.
  return [
    `${name} of a member`,
    {
      by,
      read: (fields: object) => read(member(fields)),
      change: (fields: object, who: 'me' | 'colleague') => change(member(fields), who),
    },
  ] as const
})

export default edits({
  ...realPage(SummaryForm, { changes: /summarize\/modify$/, query: { projectCode } }),
  records: projectSummaries,
  code: projectCode,
  parts: { ...Object.fromEntries(ofMember), ...lines('summarize') },
  outlives: true,
  send: ({ submit }) => submit(),
})
