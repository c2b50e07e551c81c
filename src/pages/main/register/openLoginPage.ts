import { isLoginPageOnTop, loginPage } from '@/common/utils/session'
import { navigateTo } from '@/runtime'

/** Opens it above this page, unless the user has gone back to it already. */
export async function openLoginPage(): Promise<void> {
  if (!isLoginPageOnTop()) await navigateTo(loginPage)
}
