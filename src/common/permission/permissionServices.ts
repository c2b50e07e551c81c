import { permissionService } from './index'

type Guarded = (action?: () => unknown) => Promise<void>

/**
 * Returns a function that requests the permission if necessary, and then runs an action. If the user refuses, the function rejects
 * with the reason. Callers may ignore the reason: the user has been told. If the user refused earlier, the action runs without a new
 * request, and the phone itself allows or refuses the feature.
 */
function guardedBy(key: string): Guarded {
  return (action) => {
    const run = permissionService.premissionCheck(key).then(() => void action?.())
    run.catch((reason) => console.info(`[permission] ${key}`, reason))
    return run
  }
}

/** Guards the camera and the album, and the scanner of a phone. */
export const withCameraPermission = guardedBy('CAMERA_EXTERNAL_STORAGE')
/** Guards documents, recordings and downloads. */
export const withStoragePermission = guardedBy('EXTERNAL_STORAGE')
/** Guards the app's own camera. */
export const withWatermarkCameraPermission = guardedBy('WATERMAKER_CAMERA')
export const withLocationPermission = guardedBy('ACCESS_FINE_LOCATION')
export const withCallPhonePermission = guardedBy('CALL_PHONE')
