import { androidLevels } from '@/device/permissions'
import { systemInfo } from '@/device/system'
import { permissionConfig } from './permissionConfig'

const levelsOfVersions: Record<number, number> = { 5: 21, 6: 23, 7: 24, 8: 26, 9: 28, 10: 29, 11: 29, 12: 29 }

/**
 * Returns the API level for a version text such as "Android 12"; 0 if the text contains no known version. Android 10, 11 and 12 all
 * have 29 here, because they require the same permissions.
 */
function levelOfVersion(text: string): number {
  const version = Number(/\d+/.exec(text)?.[0] ?? 0)
  return version >= 13 ? 33 : (levelsOfVersions[version] ?? 0)
}

export function getAndroidSdkVersion(): number {
  const { osVersion, system } = systemInfo()
  return androidLevels().sdk ?? (levelOfVersion(osVersion) || levelOfVersion(system))
}

export const getTargetSdkVersion = () => androidLevels().targetSdk ?? 0

/** Returns the permissions that this version of Android requires for photos and files. */
function storagePermissions(): string[] {
  const level = getAndroidSdkVersion()
  if (level >= 33 && getTargetSdkVersion() >= 33) return ['READ_MEDIA_IMAGES', 'READ_MEDIA_VIDEO']
  return level >= 29 ? ['READ_EXTERNAL_STORAGE'] : ['READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE']
}

/** Returns the full names of the Android permissions for a key of `permissionConfig`. */
export function androidPermissions(key: string): string[] {
  let names = permissionConfig[key]?.names ?? []
  if (key === 'CAMERA_EXTERNAL_STORAGE') names = [...storagePermissions(), 'CAMERA']
  if (key === 'EXTERNAL_STORAGE') names = storagePermissions()
  return names.map((name) => `android.permission.${name}`)
}
