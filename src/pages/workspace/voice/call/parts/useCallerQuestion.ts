import { getChosenCaller } from '@/features/calls/chosenCaller'
import { ask, navigateTo, onShow } from '@/runtime'

/** Asks the user to choose the number from which owners are called, each time the page shows without a chosen number. */
export function useCallerQuestion(): void {
  let isOpen = false

  onShow(async () => {
    if (isOpen || getChosenCaller()) return
    isOpen = true
    const answer = await ask({ content: '您还未设置外呼号码，是否要先去设置？', showCancel: false, closeOnClickOutside: true })
    isOpen = false
    if (answer === 'confirm') await navigateTo('/pages/workspace/voice/setting/index')
  })
}
