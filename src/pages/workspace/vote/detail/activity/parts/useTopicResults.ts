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
import type { Pending } from '@/mixins/saving/attempts'
import { createOwnWork } from '@/mixins/saving/ownWork'
import { useChange } from '@/mixins/saving/useChange'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { usePulledData } from '@/mixins/loading/usePulledData'
import { useBusy, useLatest } from '@/runtime'

/** A topic with its counting rules and figures. Each save of the rules removes both, since the server then counts again. */
export interface TopicResult {
  topic: SubjectTopic
  showTopic: boolean
  resultConfig?: Partial<TopicResultConfig>
  resultReport?: TopicResultReport
}

const pauseMs = 100

/**
 * Loads the results of a meeting's topics, and edits the rules by which the votes are counted. A topic loads whenever it is unfolded.
 */
export function useTopicResults(subjectCode: string) {
  const lockStatus = ref(true)
  const topicList = ref<TopicResult[]>([])
  const showConfig = ref(false)
  const switches = ref(readSwitches(topicRules, undefined))
  /** Topic whose rules are being edited, and this user's edits. */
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

  /** Loads the rules and the figures of a topic. If a request fails, the old data stays. */
  async function handleInit(result: TopicResult) {
    const overlay = busy('')
    await Promise.all([handleQueryResultConfig, handleQueryResultReport].map((query) => query(result).catch(() => undefined)))
    overlay.end()
  }

  function handleShowTopic(result: TopicResult) {
    result.showTopic = true
    return handleInit(result)
  }

  /** Loads the unfolded topics one by one: each request makes the server count all ballots again. */
  async function handleRefreshAllShowTopic() {
    const overlay = busy('')
    for (const result of topicList.value.filter(({ showTopic }) => showTopic)) {
      await handleInit(result)
      await new Promise((resolve) => setTimeout(resolve, pauseMs))
    }
    overlay.end()
  }

  // Opens the rules of a topic once they have loaded. Otherwise the sheet would show all nine rules as switched off.
  const handleShowTopicResultConfigPopup = useLoadAndOpen(
    async (result: TopicResult) => result.resultConfig ?? handleQueryResultConfig(result),
    (config, { topic: { code } }) => {
      switches.value = readSwitches(topicRules, config)
      shown = { code, own: createOwnWork(switches.value) }
      showConfig.value = true
    },
  )

  /**
   * Tells whether the server already has both rules of a forbidden pair. This user hasn't caused the conflict, so it doesn't block the
   * save.
   */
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
      // Checks for forbidden pairs again: the sheet prevents them, but the merge with a colleague's rules may create one.
      async renew(rules: typeof sent, attempt: Pending) {
        const now = await renew(rules, attempt)
        return canGoOn(whyNot(now)) && now
      },
      busy: '',
      call: saveTopicResultConfig,
      changed() {
        showConfig.value = false
        // Creates new objects, so that late responses, which were counted by the old rules, are ignored.
        topicList.value = topicList.value.map(({ topic, showTopic }) => ({ topic, showTopic }))
      },
      reload: handleRefreshAllShowTopic,
      // The server may have saved the rules nevertheless: load them again when the sheet opens next.
      failed: () => topicList.value.forEach((result) => delete result.resultConfig),
    })
  }

  return { lockStatus, topicList, state, load, handleShowTopic, showConfig, switches, handleShowTopicResultConfigPopup, handleSaveConfig }
}
