import { computed, reactive, ref, shallowRef } from 'vue'
import { type BallotContent, type BallotResult, getBallotContent, type VoteButton } from '@/common/api/pollBallot'
import { getPollSubjectConfig, type SubjectOnlineConfig } from '@/common/api/pollSettings'
import { alike } from '@/common/utils/copy'
import { toChineseNumeral } from '@/common/utils/utils'
import { useRecord } from '@/mixins/loading/useRecord'
import { openPopup, toast } from '@/runtime'
import { ballotResult, checkBallot, type TopicMessage } from './ballotCheck'
import type { BallotRules } from './ballotRules'
import { agreedCount, type FilledTopic, isOpen, prepareTopic, tapFastButton, tapOption } from './ballotTopic'

interface BallotOptions {
  subjectCode: string
  /** Code of the household that votes; empty in a trial. */
  electorCode?: string
  rules: BallotRules
  /** Shows the topics page by page. */
  needPage?: boolean
  /** Shows all options as rows with buttons, never as cards or with ticks. */
  showDefaultStyle?: boolean
  /** Receives the settings of the meeting when they have loaded. */
  settingInfo?: (settings: SubjectOnlineConfig | undefined) => void
  /** Receives the filled ballot when it has no mistakes, and the user has accepted the warnings. */
  ok: (ballot: BallotResult) => void
}

/**
 * Holds a ballot that is being filled in. Its parts share this state: `ballot-progress` in the bar, `ballot-topics` on the page,
 * `ballot-pages` in the footer. Hide the footer until there are topics: otherwise the user could hand in an empty ballot. In a trial
 * this does no harm.
 */
export function useBallot({
  subjectCode,
  electorCode = '',
  rules,
  needPage = false,
  showDefaultStyle = false,
  settingInfo,
  ok,
}: BallotOptions) {
  const content = shallowRef<BallotContent>({ title: '' })
  const topicList = ref<FilledTopic[]>([])
  const currentPage = ref(1)
  /** Content of `ballot-progress`: the topic that the user touched last, and how many of its options are agreed to. */
  const currentVoteInfo = reactive({ index: toChineseNumeral(1), agreeNum: 0, agreeBtnText: '赞同' })

  const totalPage = computed(() => Math.max(1, ...topicList.value.map(({ pageNo }) => pageNo)))
  const percentage = computed(() => (100 * topicList.value.filter(({ isChange }) => isChange).length) / Math.max(1, topicList.value.length))
  /** Tells whether at least one topic is decided. */
  const isBegun = () => !topicList.value.every(isOpen)
  /** Topics of the ballot, or with `needPage` only of the current page. `index`: position on the whole ballot, from 0. */
  const shownTopics = computed(() =>
    topicList.value.map((topic, index) => ({ topic, index })).filter(({ topic }) => !needPage || topic.pageNo === currentPage.value),
  )

  const settings = useRecord(() => getPollSubjectConfig({ subjectCode, type: 1 }), {
    immediate: false,
    take(loaded) {
      settingInfo?.(loaded)
      const configs = loaded?.topicOnlineConfigs ?? []
      topicList.value.forEach((topic) => (topic.config = configs.filter(({ code }) => alike(code, topic.code)).pop()))
    },
  })

  const { state, load: handleQueryTopicInfo } = useRecord(
    () => getBallotContent({ subjectCode, electorCode, showAllButton: rules.showAllButton, showAllTopic: false }),
    {
      take(loaded) {
        content.value = loaded ?? { title: '' }
        topicList.value = (loaded?.topicList ?? []).map((topic) => prepareTopic(topic, showDefaultStyle))
        if (topicList.value.length) currentVoteInfo.agreeBtnText = topicList.value[0].agreeBtnText
        void settings.load()
      },
    },
  )

  function replaceTopic(index: number, topic: FilledTopic) {
    topicList.value[index] = topic
    Object.assign(currentVoteInfo, { index: toChineseNumeral(index + 1), agreeNum: agreedCount(topic), agreeBtnText: topic.agreeBtnText })
  }

  function optionVoteButton(index: number, option: number, button: VoteButton) {
    const { topic, refusal } = tapOption(topicList.value[index], option, button, rules.decideSingly)
    if (refusal) void toast(refusal)
    replaceTopic(index, topic)
  }

  const fastVoteButton = (index: number, button: VoteButton) => replaceTopic(index, tapFastButton(topicList.value[index], button))

  const turnPage = (by: number) => void (currentPage.value += by)

  /** Shows the messages. Returns whether the user hands in the ballot all the same. */
  const tell = (title: string, messages: TopicMessage[], mayGoOn: boolean) =>
    openPopup(() => import('./topic-messages.vue'), { title, messages, of: topicList.value.length, mayGoOn }, false)

  async function handleSubmit() {
    const topics = topicList.value
    const { mistakes, warnings } = checkBallot(topics, rules)
    if (mistakes.length) return void tell('选项校验未通过', mistakes, false)
    if (warnings.length && !(await tell('温馨提示', warnings, true))) return
    ok(ballotResult(topics, content.value, electorCode))
  }

  return reactive({
    state,
    topicList,
    shownTopics,
    currentPage,
    totalPage,
    percentage,
    isBegun,
    currentVoteInfo,
    rules,
    handleQueryTopicInfo,
    optionVoteButton,
    fastVoteButton,
    turnPage,
    handleSubmit,
  })
}

export type Ballot = ReturnType<typeof useBallot>
