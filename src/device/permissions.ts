export type PermissionAnswer = 1 | 0 | -1
export type PermissionState = 'granted' | 'denied' | 'undetermined'

/** Asks for Android permissions by their full names, joined by ",": 1 all granted, 0 refused, -1 refused for ever. Never fails. */
export async function requestPermission(_names: string): Promise<PermissionAnswer> { return 1 }
export function permissionState(_name: string): PermissionState { return 'granted' }
export function openAppSettings(): void { }
/** The level of the Android build and the one that the app was built for; null where it can't be read. */
export function androidLevels(): { sdk: number | null; targetSdk: number | null } { return { sdk: null, targetSdk: null } }
