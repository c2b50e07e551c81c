import { getUserPhone, homePage, onLoginSuccess } from '@/common/utils/auth'
import { busy, switchTab } from '@/runtime'

const openHome = () => void switchTab(homePage)

/** The way on for everybody whom the server has let in. An overlay keeps the form from being used again meanwhile. */
export function enterApp(token: string, { title = '正在登录', whoLacksPhone = openHome } = {}): void {
  const overlay = busy(title)
  onLoginSuccess(token, () => {
    overlay.end()
    if (getUserPhone()) openHome()
    else whoLacksPhone()
  })
}
