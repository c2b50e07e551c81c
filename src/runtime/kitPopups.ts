import { getCurrentInstance, inject, type SetupContext } from 'vue'
import { Popup } from 'vant/es'
import { useOverlay } from './backKey'
import { pageKey } from './page'

interface PopupProps {
  show: boolean
  beforeClose?: () => boolean | undefined | Promise<boolean | undefined>
}

type Setup = (props: PopupProps, context: SetupContext<'update:show'[]>) => unknown

/** The back key closes the popups, sheets and dialogs of the kit, so that no page has to think of it. */
export function closeKitPopupsByBackKey(): void {
  const popup = Popup as unknown as { setup: Setup }
  const { setup } = popup
  popup.setup = (props, context) => {
    const canClose = getCurrentInstance()?.vnode.props?.['onUpdate:show']
    if (canClose && inject(pageKey, undefined)) {
      useOverlay(() => props.show, async () => {
        if (props.beforeClose && await props.beforeClose() === false) return
        context.emit('update:show', false)
      })
    }
    return setup(props, context)
  }
}
