import { computed, reactive, ref } from 'vue'
import { fetchVoteActivityData, type UserVoteInfo } from '@/common/api/phoneBallot'
import { isPdaTerminal } from '@/device/system'
import { useRecord } from '@/mixins/loading/useRecord'
import { ask, toast } from '@/runtime'
import { voterBaseInfo } from '../canvass/houseHandOvers'
import { type ReceiptKind, useReceiptPrinter } from '../canvass/useReceiptPrinter'
import {
  answerAsWhole,
  checkPhoneBallot,
  type FilledQuestion,
  markChoice,
  type MarkedChoice,
  openQuestions,
  prepareBallot,
  printedGroups,
  type QuestionGroup,
  questionsOf,
  userVoteInfos,
  type WholeAnswer,
} from './phoneBallot'
import { tellMistake, useBallotSubmission } from './useBallotSubmission'
import { usePanelSetting } from './usePanelSetting'
import type { PanelChannel } from './votePanelSetting'

interface VotePanelOptions {
  subjectCode?: string
  /** Id of the vote in the older service; without this id there is no ballot. */
  subjectInsId?: number | string
  voterId?: number | string
  /** Phone numbers of the owner, joined by "/". The mobile numbers get the vote code if the user sends the code by SMS. */
  phoneNum?: string
  title?: string
  /** Channels that the user can choose: 1 paper, 2 phone, 3 the owner's card. */
  channel?: PanelChannel[]
  /** Possible sources of the vote code: 1 typed, 2 generated. */
  autoCode?: (1 | 2)[]
  defaultSendSms?: boolean
  /**
   * False: nothing is sent, and the page gets the ballot through `submit`. The panel still refuses a ballot with too many choices, and
   * asks the user about questions without an answer.
   */
  isNeedSubmit?: boolean
  submit?: (ballot: UserVoteInfo[]) => void
  /** Goes back once the server has accepted the ballot. */
  leave?: boolean
  /** Checks the ballot before it is submitted, and refuses more approvals than a question allows. */
  needValid?: boolean
  /** Tells how many choices a question needs. */
  needTips?: boolean
  showImage?: boolean
  /** Shows the buttons that answer a whole question, such as "从多", only if the question offers them. */
  isFollowBtnSetting?: boolean
  /**
   * After an answer to a whole question, a tap on one choice leaves the marks of the others. Without this option, the tap removes
   * them.
   */
  isSupportReverseSelection?: boolean
  /** Lets a terminal print receipts of a submitted ballot. */
  needBluetooth?: boolean
}

const usual = {
  subjectCode: '',
  subjectInsId: '',
  voterId: '',
  phoneNum: '',
  title: '',
  channel: [1, 2, 3] as PanelChannel[],
  autoCode: [1, 2] as (1 | 2)[],
  isNeedSubmit: true,
  leave: false,
  needValid: false,
  needTips: false,
  showImage: false,
  isFollowBtnSetting: false,
  isSupportReverseSelection: false,
  needBluetooth: false,
}

const agreesToGaps = async (open: string) =>
  (await ask({ title: '温馨提示', content: `${open}还未作出表态`, cancelText: '返回修改', confirmText: '确定提交' })) === 'confirm'

/**
 * Holds a ballot that staff fill in for an owner. `init` loads the ballot. Call `init` at each opening of the panel until `isLoaded`
 * is true. Several parts share the ballot, each at its own place on the page or sheet: `vote-panel-bar`, `vote-panel` and, once the
 * ballot has loaded, `vote-panel-footer`.
 */
export function useVotePanel(given: () => VotePanelOptions) {
  const options = computed(() => ({ ...usual, ...given() }))
  const groups = ref<QuestionGroup[]>([])
  const questions = computed(() => questionsOf(groups.value))

  const {
    record: activity,
    state: loadState,
    load,
  } = useRecord(loadBallot, {
    immediate: false,
    take: (loaded) => (groups.value = prepareBallot(loaded ?? {})),
  })
  const isLoaded = computed(() => loadState.value === 'ready' && questions.value.length > 0)
  const state = computed(() => (loadState.value === 'ready' && !isLoaded.value ? { reason: '选票上没有议题' } : loadState.value))

  async function loadBallot() {
    const { subjectInsId } = options.value
    if (subjectInsId) return fetchVoteActivityData(subjectInsId)
    void toast('获取活动ID错误')
    throw { msg: '获取活动ID错误' }
  }

  const panelSetting = usePanelSetting(() => options.value)
  const submission = useBallotSubmission(
    () => options.value,
    () => questions.value,
    panelSetting,
  )
  const printer = useReceiptPrinter()
  const prints = computed(() => Boolean(submission.acceptedCode.value) && options.value.needBluetooth && isPdaTerminal())

  function init(): Promise<boolean> {
    panelSetting.restore()
    return load()
  }

  /** Empties the ballot. */
  const clear = () => void (groups.value = prepareBallot(activity.value ?? {}))

  function mark(question: FilledQuestion, choice: MarkedChoice, choiceStatus: number): void {
    const refusal = markChoice(question, choice, choiceStatus, options.value)
    if (refusal) void toast(refusal)
  }

  const answerWhole = (question: FilledQuestion, answer: WholeAnswer) => answerAsWhole(question, answer)

  async function submit(): Promise<void> {
    if (options.value.isNeedSubmit) return submission.submit()
    if (tellMistake(checkPhoneBallot(questions.value).mistakes)) return
    const open = openQuestions(questions.value).map(({ voteName }) => `《${voteName}》`)
    if (!open.length || (await agreesToGaps(open.join('')))) options.value.submit?.(userVoteInfos(questions.value))
  }

  function print(kind: ReceiptKind): Promise<void> {
    const house = voterBaseInfo.read()
    const { subjectTitle = '', communityName = '' } = activity.value ?? {}
    return printer.print(
      kind,
      house && {
        subjectName: subjectTitle,
        communityName,
        houseName: house.addrName ?? house.houseName ?? '',
        voteCode: submission.acceptedCode.value,
        kindLst: kind === 'startPrintContent' ? printedGroups(groups.value) : undefined,
      },
    )
  }

  return reactive({ options, state, isLoaded, questions, panelSetting, printer, prints, init, clear, mark, answerWhole, submit, print })
}

export type VotePanel = ReturnType<typeof useVotePanel>
