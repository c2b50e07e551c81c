import { fetchShareCodeType, getGoodsCodeByShare } from '@/common/api/order'
import { withCameraPermission } from '@/common/permission/permissionServices'
import { scanCode } from '@/device/scan'
import { useLoadAndOpen } from '@/mixins/useLoadAndOpen'
import { navigateTo, toast, withBusy } from '@/runtime'

/**
 * Opens what a scanned or copied code stands for. Where the trial vote of an owners' meeting begins
 * differs from tab to tab, so each brings its own way there.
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

  function handleDealJumpType(type: string, code: string) {
    return type in jumps ? jumps[type](code) : void toast('跳转类型未定义')
  }

  /** Asks the server what the code stands for. What fails has been said by then, and opens nothing. */
  const checkScanCode = useLoadAndOpen(async (shared: string) => {
    const { data: type } = await fetchShareCodeType({ code: shared })
    return { type, code: type === 'goodsShare' ? (await getGoodsCodeByShare(shared)).data : shared }
  }, ({ type, code }) => type && handleDealJumpType(type, code))

  async function scan(): Promise<void> {
    const code = await scanCode({ onlyQrCode: true }).catch(() => null)
    if (code) await withBusy('', () => checkScanCode(code))
    else if (code === '') void toast('扫码失败')
  }

  const handleScanCode = () => void withCameraPermission(scan).catch(() => undefined)

  return { handleScanCode, checkScanCode }
}
