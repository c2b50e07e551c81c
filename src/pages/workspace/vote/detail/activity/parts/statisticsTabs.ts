import { $authMenu, $showMenu } from '@/common/apps/rights'

const panels = [
  { panel: 'process', label: '表决进度', menu: 'vote.statistics.voteProcess' },
  { panel: 'result', label: '表决结果', menu: 'vote.statistics.voteResult' },
  { panel: 'buildings', label: '楼幢统计', menu: 'vote.statistics.buildResult' },
] as const

/** The views that the user may see; what they may not use is grey, which is said at once. */
export const readStatisticsTabs = () =>
  panels.filter(({ menu }) => $showMenu(menu)).map(({ panel, label, menu }) => ({ panel, label, disabled: !$authMenu(menu) }))
