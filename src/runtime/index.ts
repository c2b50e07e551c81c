export { buildAddress, type PageQuery, readAddress, uncheckedAddress, unescapeText } from './address'
export {
  endWaysBackHere,
  fillScreenAcross,
  handleBackKeyMyself,
  isHeldAcross,
  offerOperations,
  onBackPress,
  onHide,
  onPageScroll,
  onPullDownRefresh,
  onReachBottom,
  onReturn,
  onShow,
  onUnload,
  openerEvents,
  pageQuery,
  pageTitle,
} from './lifecycle'
export { hasOverlay, noteTurningBack, onUnhandledBackKey, pressBackKey, tapBackArrow, useOverlay } from './backKey'
export { busy, endAllBusy, useBusy, useIsCovered, useLatestBusy, useRefreshCircle, withBusy } from './busy'
export type { Busy } from './cover'
export { failedToDraw } from './drawing'
export { createEventBus, events, onEvent } from './events'
export { handBack, handOver, keepHandedOver } from './handOver'
export { closeImagePreview, type PreviewOptions, previewImages, runtimeObject } from './imagePreview'
export { onePerPage } from './page'
export { openPopup } from './popups'
export { beginQuietly, endSilence, isQuiet, lookOfCall, needsAnswer, quietly } from './quiet'
export { cancellableReads, readerOfCall, useReads } from './reads'
export { ask, chooseAction, prepareToAsk, type Question, type SheetAction, useLeaveQuestion } from './questions'
export {
  addInterceptor,
  navigateBack,
  navigateTo,
  onStackChange,
  type OpenedPage,
  type PageBelow,
  type PageLoaders,
  pageStack,
  preparePages,
  redirectTo,
  refreshTopPage,
  reLaunch,
  setAppInFront,
  switchTab,
} from './stack'
export { openAddress, settleFirstPage, startRuntime } from './start'
export { clearStorage, getStorage, lastingStorage, notNamedInStorage, removeStorage, setStorage, storedList } from './storage'
export { hideTabBar, showTabBar } from './tabBar'
export { coverOfCall, useLatest, useLeaveAfter, useOnTop, usePageTimer, useRebuildPages, useUncovered, useWayBack } from './timers'
export { endToast, toast, toastAfterSuccess, type ToastOptions } from './toast'
export { createLook } from './look'
export { lookAt, useLook } from './useLook'
export { default as AppWindow } from './views/app-window.vue'
