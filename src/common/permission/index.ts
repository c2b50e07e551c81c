import { openAppSettings, permissionState, requestPermission } from '@/device/permissions'
import { systemInfo } from '@/device/system'
import { ask, toast } from '@/runtime'
import { androidPermissions } from './androidPermissions'
import { hideExplanation, showExplanation } from './explanation'
import { permissionConfig, type PermissionEntry } from './permissionConfig'

export { permissionConfig } from './permissionConfig'

export const permissionService = {
  /**
   * Requests the permissions of a feature, unless the user has been asked for them before. Rejects with the reason as text if the user
   * refuses. After an earlier refusal it resolves without a new request: the phone itself then allows or refuses the feature.
   */
  async premissionCheck(key: string): Promise<void> {
    if (systemInfo().platform === 'ios') return
    const entry = permissionConfig[key]
    const names = androidPermissions(key)
    if (!entry || !names.length) throw '权限配置不存在'
    if (names.every((name) => permissionState(name) !== 'undetermined')) return

    showExplanation(entry)
    const answer = await requestPermission(names.join(','))
    if (answer !== -1) hideExplanation()
    if (answer === 1) return
    if (answer === 0) {
      void offerSettings(entry, '已被拒绝，请手动前往设置')
      throw '权限被拒绝'
    }
    void offerSettings(entry, '已被拒绝，请手动前往开启').then(hideExplanation)
    throw '权限被永久拒绝'
  },
}

/**
 * Shows the toast `otherwise` after a failure of the camera or album, but nothing if the user has cancelled. If a permission is
 * missing, offers to open the phone's settings instead.
 */
export function tellCameraFailure({ errMsg, message = '' }: { errMsg?: string; message?: string }, otherwise: string): void {
  const reason = errMsg ?? message
  if (/denied|permission/i.test(reason)) return void offerSettings(permissionConfig.CAMERA_EXTERNAL_STORAGE!, '已被拒绝，请手动前往设置')
  // For a missing plugin, `askPlugin` shows a toast of its own.
  if (!/cancel|not implemented/i.test(reason)) void toast(otherwise)
}

async function offerSettings({ type }: PermissionEntry, refused: string): Promise<void> {
  const answer = await ask({ title: '提示', content: type + refused, confirmText: '立即设置' })
  if (answer === 'confirm') openAppSettings()
}
