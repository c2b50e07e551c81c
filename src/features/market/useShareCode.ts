import { fetchShareCodeType, getGoodsCodeByShare } from '@/common/api/order'
import { scanQrCode } from '@/common/native/scanner'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { ask, navigateTo, toast } from '@/runtime'

/**
 * Opens the page for a scanned or copied code. The home tab and the user's tab begin the trial vote of an owners' meeting at different
 * pages, so each tab passes its own `openTrialVote`.
 */
export function useShareCode({ openTrialVote }: { openTrialVote: (subjectCode: string) => unknown }) {
  const jumps: Record<string, (code: string) => unknown> = {
    subjectExperience: openTrialVote,
    surveyExperience: (surveyCode) => navigateTo('/pages/workspace/survey/experience/confirmJoin', { surveyCode }),
    appQrcodeLogin: (code) => navigateTo('/pages/main/login/qrcode', { code }),
    appQrcodeAuth: (code) => navigateTo('/pages/user/scancode/authscan', { code }),
    assignPointEnter: () => void toast('功能维护中'),
    goodsShare: (goodsCode) => goodsCode && navigateTo('/pages/workspace/good/detail/index', { type: '', goodsCode }),
  }

  /**
   * Warnings about codes that would let another person use the account. Shown if the code wasn't scanned, but came with a copied text.
   */
  const grants: Record<string, string> = {
    appQrcodeLogin: '复制的口令用于在其他设备上登录您的账号，请确认是否为本人操作',
    appQrcodeAuth: '复制的口令用于授权其他设备使用您的账号，请确认是否为本人操作',
  }

  async function mayOpen(type: string, wasCopied: boolean): Promise<boolean> {
    if (!wasCopied || !(type in grants)) return true
    return (await ask({ title: '安全提醒', content: grants[type], confirmText: '继续' })) === 'confirm'
  }

  function handleDealJumpType(type: string, code: string) {
    return type in jumps ? jumps[type](code) : void toast('跳转类型未定义')
  }

  /**
   * Returns a function that asks the server for the type of a code, and opens its page. If a request fails, the user is told the
   * reason, and nothing opens.
   */
  const useCheck = ({ wasCopied }: { wasCopied: boolean }) =>
    useLoadAndOpen(
      async (shared: string) => {
        const { data: type } = await fetchShareCodeType({ code: shared })
        return { type, code: type === 'goodsShare' ? (await getGoodsCodeByShare(shared)).data : shared }
      },
      async ({ type, code }) => type && (await mayOpen(type, wasCopied)) && handleDealJumpType(type, code),
      // The app finds a copied code by itself, without a tap, so no overlay shows.
      { busy: wasCopied ? false : '' },
    )
  const checkScanned = useCheck({ wasCopied: false })

  return { handleScanCode: () => scanQrCode((code) => void checkScanned(code)), checkCopiedCode: useCheck({ wasCopied: true }) }
}
