// Settings of the phone packages that `npm run package` makes.
export default {
  appId: process.env.APP_ID ?? 'app.corvane.mobile',
  appName: 'Corvane',
  webDir: 'dist/package',
  backgroundColor: '#F3F3F5',
  android: { minWebViewVersion: 64 },
  plugins: {
    // `cover` as in index.html. Old web views report no safe area: there the app starts below the status line.
    SystemBars: { initialViewportFitValueHint: 'cover', style: 'LIGHT' },
    StatusBar: { overlaysWebView: false, style: 'LIGHT', backgroundColor: '#FFFFFF' },
    // The app closes the splash screen itself, once it has started.
    SplashScreen: { launchAutoHide: false, showSpinner: false, backgroundColor: '#FFFFFF' },
    CapacitorSQLite: { androidIsEncryption: false, iosIsEncryption: false, iosDatabaseLocation: 'Library/CapacitorDatabase' },
  },
}
