/*
 * Simulates editing the summary of the first project that has one. The summary's own text and the
 * text about its first member are separate parts, so each can change without the other.
 */
import type { SentSummary } from '@/common/api/projectSummary'
import { projectSummaries } from '../../../../backend/records/teamwork/projectSummaries'
import SummaryForm from '@/pages/workspace/teamwork/items/summary/index.vue'
import { edits, lines } from '../../edits'
import { realPage } from '../../realPage'

type Member = SentSummary['memberSummarizeList'][number]
const { projectCode, memberSummarizeList } = projectSummaries[0]
const { userCode, tagValue } = memberSummarizeList[0]

/** Parts for the text about one member, which form and record keep in a list of members. */
const ofMember = Object.entries(lines('summarize')).map(([name, { read, change, by }]) => {
  // Both user and tag must match. Without a match the part works on a fresh empty object, and a
  // change to it reaches neither form nor record.
  const member = ({ members, memberSummarizeList: stored }: Partial<Record<string, Member[]>>) =>
    (members ?? stored ?? []).find((one) => one.userCode === userCode && one.tagValue === tagValue) ?? {}
  // The suffix keeps these names apart from the summary's own parts, which would otherwise
  // overwrite them in `parts`.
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
