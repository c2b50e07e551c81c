import type { VoteSubject } from '@/common/api/poll'
import { $showMenu } from '@/common/apps/rights'

const menus = ['projectServices', 'voteRecord', 'statistics', 'advancedSettings', 'experienceNetVote'] as const

export type MenuPermissions = Record<(typeof menus)[number], boolean>

/** Returns for each action on the meetings' cards whether the user may see the action. */
export const readMenuPermissions = () =>
  menus.reduce((permissions, menu) => ({ ...permissions, [menu]: $showMenu(`vote.${menu}`) }), {} as MenuPermissions)

/** Returns the actions for a meeting. An unpublished meeting has no votes to show, and terminals don't offer the statistics. */
export function actionsOf({ status }: Pick<VoteSubject, 'status'>, permissions: MenuPermissions, isTerminal: boolean) {
  const isPublished = status !== 1
  return [
    { index: 0, name: '项目服务', show: permissions.projectServices },
    { index: 1, name: '投票情况', show: permissions.voteRecord && isPublished },
    { index: 2, name: '数据统计', show: permissions.statistics && isPublished && !isTerminal },
    { index: 3, name: '高级设置', show: permissions.advancedSettings },
    { index: 5, name: '体验网投', show: permissions.experienceNetVote },
  ]
}
