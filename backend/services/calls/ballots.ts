import type { VoteActivityData } from '@/common/api/phoneBallot'
import { questionGroups } from '../../records/calls/phoneQuestions'
import { communityById } from '../../records/communities/communities'
import { meetingById } from '../../records/meetings/activities'
import { service } from '../../service'

export default service({
  'GET /vote/base/getActivityData.do': ({ query, origin }): VoteActivityData => {
    const { code, title, communityId } = meetingById(query.subjectInsId)
    return { subjectTitle: title, communityName: communityById(communityId).name, kindLst: questionGroups(code, origin) }
  },
})
