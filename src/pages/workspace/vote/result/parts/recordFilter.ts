import type { VoteRecordFilter } from '@/common/api/pollTickets'

/** Nothing is left out. */
export const blankFilter = (subjectCode: string): VoteRecordFilter =>
  ({ subjectCode, search: '', status: undefined, voteChannel: undefined, joinCode: '', startDate: '', endDate: '', repeatVote: false })

/** Whether the panel leaves anybody out; what is searched for stands in the bar. */
export const isFiltered = ({ subjectCode: _subject, search: _search, ...filter }: VoteRecordFilter) => Object.values(filter).some(Boolean)
