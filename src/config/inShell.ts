interface Bridge {
  isNativePlatform?(): boolean
}

/** Whether the app runs inside a phone's package; elsewhere a browser plays the phone. */
export const inShell = Boolean((window as Window & { Capacitor?: Bridge }).Capacitor?.isNativePlatform?.())
