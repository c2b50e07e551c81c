import { ref } from 'vue'
import { getPollSubjectDetail } from '@/common/api/poll'
import type { SubjectTopic } from '@/common/api/pollBallot'
import {
  fetchTopicResultConfig,
  fetchTopicResultReport,
  isResultReportLocked,
  saveTopicResultConfig,
  type TopicResultConfig,
  type TopicResultReport,
} from '@/common/api/pollResults'
import { canGoOn } from '@/common/utils/canGoOn'
import { readSwitches, topicRules, whyNotOn } from '@/features/meetings/countingRules'
import type { Doubt } from '@/mixins/saving/attempts'
import { createOwnWork } from '@/mixins/saving/ownWork'
import { useChange } from '@/mixins/saving/useChange'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { usePulledData } from '@/mixins/loading/usePulledData'
import { useBusy, useLatest } from '@/runtime'

/** Rules and figures are there only as the server counts now: each save takes them away. */
export interface TopicResult {
  topic: SubjectTopic
  showTopic: boolean
  resultConfig?: Partial<TopicResultConfig>
  resultReport?: TopicResultReport
}

const pauseMs = 100

/** The results of a meeting's topics, each read whenever it is opened, and the rules by which they are counted. */
export function useTopicResults(subjectCode: string) {
  const lockStatus = ref(true)
  const topicList = ref<TopicResult[]>([])
  const showConfig = ref(false)
  const switches = ref(readSwitches(topicRules, undefined))
  /** The topic whose rules are shown, and what is done to them. */
  let shown = { code: '', own: createOwnWork(switches.value) }
  const busy = useBusy()
  const begin = useLatest()
  const { change } = useChange()

  const { state, load } = usePulledData(
    async () => {
      const isLatest = begin()
      const { data: locked } = await isResultReportLocked(subjectCode)
      if (isLatest()) lockStatus.value = locked !== false
      return locked === false ? getPollSubjectDetail({ subjectCode }) : { data: null }
    },
    (subject) => {
      topicList.value = (subject?.topicList ?? []).map((topic) => ({ topic, showTopic: false }))
      if (topicList.value.length) void handleShowTopic(topicList.value[0])
    },
  )

  const handleQueryResultConfig = async (result: TopicResult) =>
    (result.resultConfig = (await fetchTopicResultConfig(result.topic.code)).data ?? {})

  const handleQueryResultReport = async (result: TopicResult) =>
    (result.resultReport = (await fetchTopicResultReport({ subjectCode, topicCode: result.topic.code })).data ?? undefined)

  /** What doesn't come leaves the topic as it is. */
  async function handleInit(result: TopicResult) {
    const overlay = busy('')
    await Promise.all([handleQueryResultConfig, handleQueryResultReport].map((query) => query(result).catch(() => undefined)))
    overlay.end()
  }

  function handleShowTopic(result: TopicResult) {
    result.showTopic = true
    return handleInit(result)
  }

  /** One after the other, since each makes the server count all ballots again. */
  async function handleRefreshAllShowTopic() {
    const overlay = busy('')
    for (const result of topicList.value.filter(({ showTopic }) => showTopic)) {
      await handleInit(result)
      await new Promise((resolve) => setTimeout(resolve, pauseMs))
    }
    overlay.end()
  }

  // Saved without having been read, nine switches that are off would become the rules of all topics.
  const handleShowTopicResultConfigPopup = useLoadAndOpen(
    async (result: TopicResult) => result.resultConfig ?? handleQueryResultConfig(result),
    (config, { topic: { code } }) => {
      switches.value = readSwitches(topicRules, config)
      shown = { code, own: createOwnWork(switches.value) }
      showConfig.value = true
    },
  )

  /** A pair that the server has is none of this user's doing. */
  const isStoredPair = ({ key, excludes }: (typeof topicRules)[number]) => excludes && shown.own.base[key] && shown.own.base[excludes]

  const whyNot = (rules: typeof switches.value) =>
    topicRules.map((rule) => rules[rule.key] && !isStoredPair(rule) && whyNotOn(rule, topicRules, rules)).find(Boolean)

  function handleSaveConfig() {
    const sent = { ...switches.value, topicCodes: topicList.value.map(({ topic }) => topic.code) }
    const renew = shown.own.renew<typeof sent>(
      async () => readSwitches(topicRules, (await fetchTopicResultConfig(shown.code)).data),
      (stored) => shown.own.take(switches.value, stored),
    )
    return change({
      send: sent,
      // The sheet itself offers no such pair: it comes of what others have stored by now.
      async renew(rules: typeof sent, attempt: Doubt) {
        const now = await renew(rules, attempt)
        return canGoOn(whyNot(now)) && now
      },
      busy: '',
      call: saveTopicResultConfig,
      changed() {
        showConfig.value = false
        // New records: what is still on its way for the old ones was counted by the old rules.
        topicList.value = topicList.value.map(({ topic, showTopic }) => ({ topic, showTopic }))
      },
      reload: handleRefreshAllShowTopic,
      // The server may have them nevertheless: a sheet that is opened anew shows what holds by then.
      failed: () => topicList.value.forEach((result) => delete result.resultConfig),
    })
  }

  return { lockStatus, topicList, state, load, handleShowTopic, showConfig, switches, handleShowTopicResultConfigPopup, handleSaveConfig }
}
