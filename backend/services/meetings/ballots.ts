/*
 * Builds the ballot of a meeting and serves the description of a single option as a web page. The
 * ballot takes its topics from the meeting, and the online settings change their wording when no
 * voter is given.
 */
import type { BallotContent, BallotQuery } from '@/common/api/pollBallot'
import { escaped, htmlPage } from '../../htmlPage'
import { electorByCode } from '../../records/electors/electors'
import { meetingByCode } from '../../records/meetings/activities'
import { onlineSettingsOf, wordedOnline } from '../../records/meetings/onlineSettings'
import { ballotTopic } from '../../records/meetings/topicViews'
import { topics, topicsOf } from '../../records/meetings/topics'
import { fail, service, withoutLogin, type Call } from '../../service'

export default service({
  'POST /poll/vote/ticket/content/get': ({ body, origin }: Call<BallotQuery>): BallotContent => {
    const { code, title } = meetingByCode(body.subjectCode)
    if (body.electorCode) electorByCode(body.electorCode)
    const topicList = topicsOf(code).map((topic) => ballotTopic(topic, origin))
    // A call without a voter is a trial of the online vote.
    const settings = onlineSettingsOf(code)
    return { title, topicList: body.electorCode ? topicList : topicList.map((topic) => wordedOnline(topic, settings)) }
  },

  'GET /poll/topic/option/page': withoutLogin(({ query }) => {
    // The query names no meeting, so the options of all topics are searched.
    const { title, description } =
      topics.flatMap(({ optionList }) => optionList).find(({ code }) => code === query.code) ?? fail('选项不存在')
    // The description goes inside markup, so a "<" in it has to be escaped to show as text.
    return htmlPage(title, `<p>${escaped(description)}</p>`)
  }),
})
