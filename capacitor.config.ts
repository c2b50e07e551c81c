// The phone packages hold the web build: `npm start` or `npx vite build`, then `npx @capacitor/cli@7 sync`.
export default {
  appId: process.env.APP_ID ?? 'app.corvane.mobile',
  appName: 'Corvane',
  webDir: 'dist/app',
  backgroundColor: '#F3F3F5',
  // Old web views report no safe area, so on Android the app starts below the status line.
  android: { minWebViewVersion: 64, adjustMarginsForEdgeToEdge: 'auto' },
  plugins: {
    StatusBar: { overlaysWebView: false, style: 'LIGHT', backgroundColor: '#FFFFFF' },
    // Only the launch closes it.
    SplashScreen: { launchAutoHide: false, showSpinner: false, backgroundColor: '#FFFFFF' },
  },
}
