interface Bridge {
  isNativePlatform?(): boolean
}

/** True if the app runs inside a phone's package. Elsewhere a browser plays the phone. */
export const inShell = Boolean((window as Window & { Capacitor?: Bridge }).Capacitor?.isNativePlatform?.())
