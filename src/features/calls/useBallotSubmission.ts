import { ref } from 'vue'
import { checkVoteCode, type PhoneVote, sendVoteCodeSms, submitPhoneVote } from '@/common/api/phoneBallot'
import { listVoterBallots } from '@/common/api/vote'
import { getUserInfo } from '@/common/utils/auth'
import { same } from '@/common/utils/copy'
import { isMobileNumber, splitNumbers } from '@/common/utils/phoneNumber'
import { useChange } from '@/mixins/saving/useChange'
import { ask, openPopup, toast } from '@/runtime'
import { voterBaseInfo } from '../canvass/houseHandOvers'
import { isSameCode } from '../tickets/ticketForm'
import { checkPhoneBallot, type FilledQuestion, isCastAs, userVoteInfos } from './phoneBallot'
import { releaseBallot } from './releaseBallot'
import type { PanelSetting } from './usePanelSetting'
import { GENERATED, panelChannels } from './votePanelSetting'

interface SubmissionOptions {
  subjectCode: string
  subjectInsId: number | string
  voterId: number | string
  phoneNum: string
  autoCode: (1 | 2)[]
  needValid: boolean
  leave: boolean
}

/** Tells the user about the first mistake of a ballot. Returns false if there is none. */
export function tellMistake([mistake]: string[]): boolean {
  if (mistake) void ask({ title: '选项校验不通过', content: mistake, confirmText: '知道了', showCancel: false })
  return Boolean(mistake)
}

/**
 * Returns `submit`, which sends a ballot under its vote code. After a lost response the ballot isn't cast twice. `needValid`: checks
 * the ballot first.
 */
export function useBallotSubmission(options: () => SubmissionOptions, questions: () => FilledQuestion[], panelSetting: PanelSetting) {
  /** Code of the ballot that was accepted last. */
  const acceptedCode = ref('')
  const { change } = useChange()

  async function submit(): Promise<void> {
    const { mistakes, warnings } = options().needValid ? checkPhoneBallot(questions()) : { mistakes: [], warnings: [] }
    if (tellMistake(mistakes)) return
    if (warnings.length) {
      if (!(await openPopup(() => import('./incomplete-ballot.vue'), { warnings: warnings.join(';') }, false))) return
    } else if (panelSetting.setting.voteCodeGetType === GENERATED) void panelSetting.fetchCode()
    await openPopup(
      () => import('./confirm-ballot.vue'),
      { panelSetting, choosesWay: options().autoCode.length > 1, submit: cast },
      undefined,
    )
  }

  /** Sends the ballot. Returns whether the server has accepted it. */
  async function cast(): Promise<boolean> {
    const voteCode = String(panelSetting.voteCode).trim()
    const isGenerated = panelSetting.setting.voteCodeGetType === GENERATED
    if (!voteCode) {
      void toast(isGenerated ? '获取投票码失败' : '请先输入投票码')
      if (isGenerated) void panelSetting.fetchCode()
      return false
    }
    const check = async ({ subjectId: subjectInsId, voterId }: PhoneVote) => {
      if (!isGenerated) await checkVoteCode({ subjectInsId, voteCode, voterId })
    }
    return change({
      send: voteUnder(voteCode),
      async call(vote) {
        await check(vote)
        return submitted(vote)
      },
      async findOutcome(vote) {
        const ballot = ((await listVoterBallots(vote.voterId)).data ?? []).find((other) => isCastAs(other, vote))
        // The server may have stored a typed code in capitals, and releases a ballot only by its stored code.
        return ballot && { ...vote, voteCode: String(ballot.voteCode) }
      },
      async replaces(earlier, vote) {
        // The code may have been generated anew since the earlier attempt. If nothing else has changed, the earlier ballot stays.
        if (isGenerated && same({ ...earlier, voteCode }, vote)) return earlier
        if (!isSameCode(earlier.voteCode, voteCode)) await check(vote)
        await releaseBallot(earlier.subjectId, earlier.voteCode)
        return submitted(vote)
      },
      changed(vote) {
        acceptedCode.value = vote.voteCode
        tellCode()
      },
      done: '录入成功',
      leave: options().leave,
      leaveIn: 0,
    })
  }

  async function submitted(vote: PhoneVote): Promise<PhoneVote> {
    const { data } = await submitPhoneVote(vote)
    return { ...vote, voteCode: data?.voteCode || vote.voteCode }
  }

  const voteUnder = (voteCode: string): PhoneVote => ({
    opId: getUserInfo()?.opId ?? '',
    subjectId: options().subjectInsId,
    voterId: options().voterId,
    voterHouseId: voterBaseInfo.read()?.houseId,
    userVoteInfos: JSON.stringify(userVoteInfos(questions())),
    voiceUrl: '',
    voteCode,
    voteChannel: panelChannels.find(({ channel }) => channel === panelSetting.setting.voteChannel)!.sentAs,
    attachment: 'APP',
  })

  function tellCode(): void {
    const { phoneNum, subjectCode, voterId } = options()
    const numbers = splitNumbers(phoneNum).filter(isMobileNumber)
    if (!panelSetting.setting.isSendSms || !numbers.length) return
    sendVoteCodeSms({ billId: numbers.join('/'), voteCode: acceptedCode.value, subjectInsCode: subjectCode, voterCode: voterId }).catch(
      console.warn,
    )
  }

  return { acceptedCode, submit }
}
