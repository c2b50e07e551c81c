import { getEvalRefPointTree } from '@/common/api/evalPlaces'
import { silentRequestConfig } from '@/common/utils/request'
import { personalToast } from '@/common/utils/session'
import { mergeCheckItemSettings } from '@/features/inspection/checkItemSettings'
import { keepProjectCopy } from '@/features/inspection/projectCopy'
import { useBusy, useLeaveAfter } from '@/runtime'

const trees = [
  { part: 'floorPoint', itemId: 1, name: '楼层' },
  { part: 'liftPoint', itemId: 2, name: '电梯' },
  { part: 'publicPoint', itemId: 3, name: '公区' },
] as const

/**
 * Returns a function that loads the reference points at which results are placed. If a request fails, the page closes: without the
 * points, the user couldn't choose the place of a result.
 */
export function useReferenceTrees() {
  const busy = useBusy()
  const leaveAfter = useLeaveAfter()
  const say = personalToast()

  return async (code: string, communityId: string) => {
    const overlay = busy('')
    const loaded = await Promise.all(
      trees.map(async ({ part, itemId, name }) => {
        const reply = await getEvalRefPointTree({ code, communityId, itemId }, silentRequestConfig).catch(() => undefined)
        return { name, came: Boolean(reply), kept: reply && { [part]: reply.data ?? [] } }
      }),
    ).finally(overlay.end)
    mergeCheckItemSettings(code)
    keepProjectCopy(code, Object.assign({}, ...loaded.map(({ kept }) => kept)))
    const failed = loaded.filter(({ came }) => !came)
    failed.forEach(({ name }) => void say(`获取${name}参照物失败，请尝试重新进入`, { duration: 3000 }))
    if (failed.length) leaveAfter(3000)
  }
}
