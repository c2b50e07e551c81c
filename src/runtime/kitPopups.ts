import { getCurrentInstance, inject, nextTick, onScopeDispose, type Ref, type SetupContext, watch } from 'vue'
import { Popup } from 'vant/es'
import { useOverlay } from './backKey'
import { dialogCloses, dialogOpens } from './dialogKeys'
import { pageKey } from './page'

interface PopupProps {
  show: boolean
  beforeClose?: () => boolean | undefined | Promise<boolean | undefined>
}

type Setup = (props: PopupProps, context: SetupContext<'update:show'[]>) => unknown

/**
 * Completes all popups, sheets and dialogs of the kit, so that no page has to: screen readers announce their name, and the Tab key
 * stays within them. The back key closes a popup on a page if the popup's parent listens to `update:show`.
 */
export function completeKitPopups(): void {
  const popup = Popup as unknown as { setup: Setup }
  const { setup } = popup
  popup.setup = (props, context) => {
    const instance = getCurrentInstance()!
    const canClose = instance.vnode.props?.['onUpdate:show']
    if (canClose && inject(pageKey, undefined)) {
      useOverlay(
        () => props.show,
        async () => {
          if (props.beforeClose && (await props.beforeClose()) === false) return
          context.emit('update:show', false)
        },
      )
    }
    let dialog: HTMLElement | undefined
    const close = () => {
      if (dialog) dialogCloses(dialog)
      dialog = undefined
    }
    watch(
      () => props.show,
      async (show) => {
        const opener = document.activeElement
        await nextTick()
        close()
        if (!show || !props.show || instance.isUnmounted) return
        dialog = (instance.proxy as unknown as { popupRef: Ref<HTMLElement | undefined> }).popupRef.value
        if (!dialog) return
        nameDialog(dialog)
        dialogOpens(dialog, opener)
      },
      { immediate: true },
    )
    onScopeDispose(close)
    return setup(props, context)
  }
}

const headings =
  'h1, h2, h3, .van-dialog__header, .van-picker__title, .van-dialog__message, .van-action-sheet__description, .van-calendar__header-title'
let named = 0

function nameDialog(dialog: HTMLElement) {
  // Screen readers and the Tab key skip the backdrop, which may be a button without a name.
  const ground = dialog.previousElementSibling
  if (ground?.matches('.van-overlay')) {
    ground.setAttribute('aria-hidden', 'true')
    ground.setAttribute('tabindex', '-1')
  }
  if (dialog.hasAttribute('aria-label')) return
  const heading = dialog.querySelector(headings)
  if (!heading) return dialog.setAttribute('aria-label', '请选择')
  heading.id ||= `dialog-name-${++named}`
  dialog.setAttribute('aria-labelledby', heading.id)
}
