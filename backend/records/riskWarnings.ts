/*
 * Builds demo warnings that show how far votes have come, by number of votes and by floor area.
 * Three warnings are written out and nineteen are calculated from their index. Both kinds pass raw
 * counts through rate(), so percentages and missing amounts agree with their totals. Communities
 * are taken by position, so the result depends on their order.
 */
import { collection } from '../collection'
import { communities } from './communities'

interface VoteRate {
  title: string
  currentVote: number
  totalVote: number
  votePercent: number
  differenceVote: number
  currentVoteArea: number
  totalVoteArea: number
  voteAreaPercent: number
  differenceVoteArea: number
}

/** An owners' meeting that ends soon without the votes that it needs. */
export interface RiskWarning {
  communityName: string
  subjectTitle: string
  hours: number
  days: number
  /** 2: each topic is counted by itself. */
  relType: 1 | 2
  warning: VoteRate[]
}

/**
 * Applies to votes and to area alike. The product is rounded up: 1509 × 0.6667 = 1006.05, so 1007
 * votes are needed.
 */
const needed = 0.6667
/**
 * Keeps two decimals. The whole must be above zero, since 0 / 0 gives NaN.
 */
const percent = (part: number, whole: number) => Math.round((part / whole) * 10000) / 100

/**
 * 880 of 1509 votes give 58.32 percent and 1007 - 880 = 127 missing votes. Once enough votes are
 * in, the difference stays at 0 instead of turning negative.
 */
function rate(title: string, currentVote: number, totalVote: number, currentVoteArea: number, totalVoteArea: number): VoteRate {
  return {
    title,
    currentVote,
    totalVote,
    votePercent: percent(currentVote, totalVote),
    differenceVote: Math.max(0, Math.ceil(totalVote * needed) - currentVote),
    currentVoteArea,
    totalVoteArea,
    voteAreaPercent: percent(currentVoteArea, totalVoteArea),
    differenceVoteArea: Math.max(0, Math.ceil(totalVoteArea * needed) - currentVoteArea),
  }
}

const titles = ['公共收益使用方案表决', '业主委员会补选', '小区管理规约修订', '地下车位租赁方案表决', '外墙维修资金使用表决']

export const riskWarnings = collection<RiskWarning>(() => {
  // The highest index used is 3 + 18 = 21, so at least 22 communities must exist. The "!" quiets
  // the type check but doesn't prevent a failure.
  const at = (index: number) => communities[index]!.name
  return [
    {
      communityName: at(0),
      subjectTitle: '关于选聘物业服务企业并签订服务合同的表决',
      hours: 18,
      days: 0,
      relType: 1,
      warning: [rate('', 880, 1509, 104360, 155970)],
    },
    {
      communityName: at(2),
      subjectTitle: '第四届业主委员会换届选举',
      hours: 0,
      days: 3,
      relType: 1,
      warning: [rate('', 612, 904, 63120, 98340)],
    },
    {
      communityName: at(1),
      subjectTitle: '使用维修资金更换电梯曳引机（3、5、8幢）',
      hours: 0,
      days: 5,
      relType: 2,
      warning: [rate('电梯更新方案', 443, 721, 25690, 42760), rate('维修资金分摊方式', 498, 721, 29310, 42760)],
    },
    ...Array.from({ length: 19 }, (_, index): RiskWarning => {
      const total = 420 + index * 37
      const area = total * 96
      // True for the indexes 4, 10 and 16; the others get a single rate without a title.
      const byTopic = index % 6 === 4
      const topics = byTopic ? ['维修项目', '施工单位', '资金分摊'] : ['']
      return {
        communityName: at(3 + index),
        subjectTitle: titles[index % titles.length]!,
        hours: index === 0 ? 46 : 0,
        days: index === 0 ? 0 : 5 + index,
        relType: byTopic ? 2 : 1,
        warning: topics.map((title, topic) =>
          rate(
            title,
            Math.round(total * (0.22 + 0.02 * index + 0.1 * topic)),
            total,
            Math.round(area * (0.25 + 0.02 * index)),
            area,
          ),
        ),
      }
    }),
  ]
})
