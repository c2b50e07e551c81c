import { permissionService } from '@/common/permission'

/** Settles either way, so that a page can wait for it; rejects with the reason as text. */
export async function withWatermarkCameraPermission(action?: () => void): Promise<void> {
  await permissionService.premissionCheck('WATERMAKER_CAMERA')
  action?.()
}
