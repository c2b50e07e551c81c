import { permissionService } from './index'

type Guarded = (action?: () => unknown) => Promise<void>

/** Runs the action once the permission is there. Rejects with the reason, which callers may ignore: the user has seen it. */
function guardedBy(key: string): Guarded {
  return (action) => {
    const run = permissionService.premissionCheck(key).then(() => void action?.())
    run.catch((reason) => console.info(`[permission] ${key}`, reason))
    return run
  }
}

/** Camera and album; also the scanner of a phone. */
export const withCameraPermission = guardedBy('CAMERA_EXTERNAL_STORAGE')
/** Documents and recordings, downloads. */
export const withStoragePermission = guardedBy('EXTERNAL_STORAGE')
/** The app's own camera. */
export const withWatermarkCameraPermission = guardedBy('WATERMAKER_CAMERA')
export const withLocationPermission = guardedBy('ACCESS_FINE_LOCATION')
export const withCallPhonePermission = guardedBy('CALL_PHONE')
