import { getCurrentInstance, inject, nextTick, type Ref, type SetupContext, watch } from 'vue'
import { Popup } from 'vant/es'
import { useOverlay } from './backKey'
import { pageKey } from './page'

interface PopupProps {
  show: boolean
  beforeClose?: () => boolean | undefined | Promise<boolean | undefined>
}

type Setup = (props: PopupProps, context: SetupContext<'update:show'[]>) => unknown

/** The popups, sheets and dialogs of the kit get what no page has to think of: the back key closes them, and they have a name. */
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
    watch(
      () => props.show,
      async (show) => {
        await nextTick()
        const { value: dialog } = (instance.proxy as unknown as { popupRef: Ref<HTMLElement | undefined> }).popupRef
        if (show && dialog) nameDialog(dialog)
      },
      { immediate: true },
    )
    return setup(props, context)
  }
}

const headings = 'h1, h2, h3, .van-dialog__header, .van-dialog__message, .van-action-sheet__description, .van-calendar__header-title'
let named = 0

function nameDialog(dialog: HTMLElement) {
  // It repeats the way out that the dialog offers itself.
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
