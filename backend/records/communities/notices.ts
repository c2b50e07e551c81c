import { collection } from '../../collection'
import { demoFile } from '../../files'
import { day } from '../../time'
import { canvassedCommunity, mainCommunity, secondCommunity } from './communities'

/** A notice from a community to its owners. */
export interface Notice {
  noticeId: number
  communityId: number
  title: string
  publishTime: string
  image: string
  /** Address of the article in which the text was published first; null: the article has been withdrawn. */
  article: string | null
}

const titles = [
  '业主大会会议公告',
  '关于召开业主大会会议的通知：会议时间、表决事项、投票方式与参会须知（请各位业主相互转告）',
  '地下车库清洗通知',
  '电梯年检期间停运安排',
  '第一季度公共收益收支公示',
]
const counts: [communityId: number, count: number][] = [
  [mainCommunity.communityId, 45],
  [secondCommunity.communityId, 20],
  [3008, 7],
  [canvassedCommunity.communityId, 4],
]

export const notices = collection<Notice>(() =>
  counts.flatMap(([communityId, count]) =>
    Array.from({ length: count }, (_, index) => ({
      noticeId: communityId * 100 + index,
      communityId,
      title: titles[index % titles.length],
      publishTime: day(-2 - index * 6, '10:00').slice(0, 16),
      image: demoFile(`demo-paper-${(index % 3) + 1}.svg`),
      article: index === 2 ? null : `https://notices.example/${communityId * 100 + index}`,
    })),
  ),
)

export const noticesOf = (communityId: unknown) => notices.filter((notice) => notice.communityId === Number(communityId))

/** Returns the address of a notice as a page of this backend. */
export const noticePage = (origin: string, { noticeId }: Notice) => `${origin}/material/notice/page?id=${noticeId}`
