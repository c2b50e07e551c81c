import { getUserPhone, homePage, onLoginSuccess } from '@/common/utils/auth'
import { type AddressValues, busy, navigateTo, switchTab, toast } from '@/runtime'

// In a browser each page's script loads when the page is first opened, and that can fail.
const sayUnreachable = () => void toast('网络异常，请检查网络后重试')

export const openPage = (address: string, values?: AddressValues) => void navigateTo(address, values).catch(sayUnreachable)

const openHome = () => void switchTab(homePage).catch(sayUnreachable)

/** The way on for everybody whom the server has let in. An overlay keeps the form from being used again meanwhile. */
export function enterApp(token: string, { title = '正在登录', whoLacksPhone = openHome } = {}): void {
  const overlay = busy(title)
  onLoginSuccess(token, () => {
    overlay.end()
    if (getUserPhone()) openHome()
    else whoLacksPhone()
  })
}
