/*
 * Supplies the status choices for voters, and turns a filter into a query that lacks only its
 * paging.
 */
import type { VisitHouseQuery } from '@/common/api/pollElectors'
import { type HouseFilter, houseQuery, joinStatuses } from '@/features/canvass/houseFilter'

export const voterStatusList = joinStatuses('未投票', '已领未投', '已投票', '已领已投')

export const voterQuery = (subjectCode: string, filter: HouseFilter): Omit<VisitHouseQuery, 'pageNo' | 'pageSize'> => ({
  subjectCode,
  ...houseQuery(filter),
})
