import { reactive, ref } from 'vue'
import { getPhoneVoteCode } from '@/common/api/phoneBallot'
import { sayFailure } from '@/common/utils/requestFailures'
import { toast, useLatest, withBusy } from '@/runtime'
import {
  type CodeWay,
  GENERATED,
  keepPanelSetting,
  keepSmsChoice,
  type OfferedSettings,
  type PanelChannel,
  readPanelSetting,
  TYPED,
  type VotePanelSetting,
} from './votePanelSetting'

/**
 * Holds the channel, the vote code and the SMS setting of a ballot that staff submit. All choices except the code itself are stored
 * for the next ballot of the vote.
 */
export function usePanelSetting(offered: () => OfferedSettings & { isNeedSubmit: boolean }) {
  const setting = ref<VotePanelSetting>(readPanelSetting(offered()))
  const voteCode = ref('')
  const begin = useLatest()

  function keep(change: Partial<VotePanelSetting>): void {
    Object.assign(setting.value, change)
    keepPanelSetting(offered().subjectInsId, setting.value)
  }

  async function fetchCode(): Promise<void> {
    const isLatest = begin()
    voteCode.value = ''
    const answer = await withBusy('加载中', () => getPhoneVoteCode(offered().subjectInsId)).catch(sayFailure)
    if (!answer || !isLatest()) return
    voteCode.value = answer.data?.voteCode ?? ''
    if (!voteCode.value) void toast('获取投票码失败')
  }

  function prepareCode(): void {
    if (!offered().isNeedSubmit) return
    if (setting.value.voteCodeGetType === GENERATED) return void fetchCode()
    begin()
    voteCode.value = ''
  }

  const typeCode = (code: string) => void (voteCode.value = code)
  /** A scan without a result leaves the present code as it is. */
  const takeScan = (code?: string) => code?.trim() && typeCode(code.trim())

  function restore(): void {
    keep(readPanelSetting(offered()))
    prepareCode()
  }

  function chooseCodeWay(voteCodeGetType: CodeWay): void {
    keep({ voteCodeGetType })
    prepareCode()
  }

  /** Chooses the channel, and with it the usual source of the vote code: generated for an owner's card, otherwise typed. */
  function chooseChannel(voteChannel: PanelChannel): void {
    keep({ voteChannel, voteCodeGetType: voteChannel === 3 ? GENERATED : TYPED })
    prepareCode()
  }

  function chooseSms(isSendSms: boolean): void {
    keep({ isSendSms })
    keepSmsChoice(offered().subjectCode, isSendSms)
  }

  return reactive({ setting, voteCode, typeCode, takeScan, restore, fetchCode, chooseCodeWay, chooseChannel, chooseSms })
}

export type PanelSetting = ReturnType<typeof usePanelSetting>
