import { ask, beginQuietly, events, reLaunch } from '@/runtime'
import { expectsOtherUser, getUserInfo, homePage, readUser } from './utils/auth'
import { getToken } from './utils/session'

const shortAbsenceMs = 60_000

const organisationNow = () => [getUserInfo()?.orgId, getUserInfo()?.orgName].join()

/**
 * When the app returns to the front after more than a minute, tells the user if the organisation has been changed elsewhere: open
 * forms would be saved for the new organisation. Call once, at the start of the app.
 */
export function watchOrganisation(): void {
  events.on('appReturned', (absenceMs: number) => {
    if (absenceMs > shortAbsenceMs && getToken() && getUserInfo() && !expectsOtherUser()) void lookAgain()
  })
}

async function lookAgain(): Promise<void> {
  const before = organisationNow()
  const isRead = await beginQuietly(() => readUser({ keepsSession: true })).then(
    () => true,
    () => false,
  )
  if (!isRead || organisationNow() === before) return
  const answer = await ask({
    title: '组织已变更',
    content: `当前组织：${getUserInfo()?.orgName || '-'}`,
    cancelText: '留在此页',
    confirmText: '返回首页',
  })
  if (answer === 'confirm') await reLaunch(homePage)
}
