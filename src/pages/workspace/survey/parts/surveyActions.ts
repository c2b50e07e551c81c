import { $showFunc, $showMenu } from '@/common/apps/rights'

/** Returns the buttons of the cards. They follow the user's rights at the time the list opens. */
export const readActions = () => [
  { index: 0, name: '项目服务', show: $showMenu('wj.projectServices') },
  { index: 1, name: '填写情况', show: $showMenu('wj.writeRecord') },
  { index: 2, name: '高级设置', show: $showFunc('wj', 'update') },
  { index: 3, name: '体验网投', show: true },
]
