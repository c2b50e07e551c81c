import { ask, beginQuietly, events, reLaunch } from '@/runtime'
import { expectsOtherUser, getUserInfo, homePage, readUser } from './utils/auth'
import { getToken } from './utils/session'

const shortAbsenceMs = 60_000

const organisationNow = () => [getUserInfo()?.orgId, getUserInfo()?.orgName].join()

/**
 * The organisation may be changed on another phone or by an administrator while the app lies in the background. Forms that are
 * open then would be stored for the new organisation, so the user is told. To be called once, at the start.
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
    content: `当前组织：${getUserInfo()?.orgName}`,
    cancelText: '留在此页',
    confirmText: '返回首页',
  })
  if (answer === 'confirm') await reLaunch(homePage)
}
