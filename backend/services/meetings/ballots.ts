import type { BallotContent, BallotQuery } from '@/common/api/pollBallot'
import { escaped, htmlPage } from '../../htmlPage'
import { meetingByCode } from '../../records/meetings/activities'
import { ballotTopic } from '../../records/meetings/topicViews'
import { topics, topicsOf } from '../../records/meetings/topics'
import { fail, service, withoutLogin, type Call } from '../../service'

export default service({
  'POST /poll/vote/ticket/content/get': ({ body, origin }: Call<BallotQuery>): BallotContent => {
    const { code, title } = meetingByCode(body.subjectCode)
    return { title, topicList: topicsOf(code).map((topic) => ballotTopic(topic, origin)) }
  },

  'GET /poll/topic/option/page': withoutLogin(({ query }) => {
    const { title, description } =
      topics.flatMap(({ optionList }) => optionList).find(({ code }) => code === query.code) ?? fail('选项不存在')
    return htmlPage(title, `<p>${escaped(description)}</p>`)
  }),
})
