/** Tabs that filter a list of meetings or surveys by state. */
export const activityTabs: { label: string; status: number | null }[] = [
  { label: '全部', status: null },
  { label: '待发布', status: 1 },
  { label: '未开始', status: 5 },
  { label: '进行中', status: 6 },
  { label: '已结束', status: 7 },
]

const colors: Partial<Record<number, string>> = {
  1: '#6D7278',
  2: '#1890ff',
  3: '#1890ff',
  4: '#FF7C10',
  5: '#1890ff',
  6: '#26C165',
  7: '#6D7278',
}

/** Returns the colour of a state; grey for an unknown state, unless the caller names another colour. */
export const activityColor = (status: number, unknown = '#6D7278') => colors[status] ?? unknown
