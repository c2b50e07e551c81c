import { getUserPhone, homePage, onLoginSuccess } from '@/common/utils/auth'
import { busy, switchTab } from '@/runtime'

const openHome = () => void switchTab(homePage)

/**
 * Logs the user in with the server's token and opens the home tab. If the account has no phone number, `whoLacksPhone` runs instead.
 * An overlay blocks the login form meanwhile.
 */
export function enterApp(token: string, { title = '正在登录', whoLacksPhone = openHome } = {}): void {
  const overlay = busy(title)
  onLoginSuccess(token, () => {
    overlay.end()
    if (getUserPhone()) openHome()
    else whoLacksPhone()
  })
}
