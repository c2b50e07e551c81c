import { $authMenu, $showMenu } from '@/common/apps/rights'

const panels = [
  { panel: 'process', label: '表决进度', menu: 'vote.statistics.voteProcess' },
  { panel: 'result', label: '表决结果', menu: 'vote.statistics.voteResult' },
  { panel: 'buildings', label: '楼幢统计', menu: 'vote.statistics.buildResult' },
] as const

/** Returns the tabs that the user may see. Tabs that the user may see but not open are disabled. */
export const readStatisticsTabs = () =>
  panels.filter(({ menu }) => $showMenu(menu)).map(({ panel, label, menu }) => ({ panel, label, disabled: !$authMenu(menu) }))
