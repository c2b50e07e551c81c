/*
 * Answers with two organisations, then with the subjects of the chosen one, then with the leaders
 * for a subject code and type. A subject is placed under an organisation by the region of its
 * community, through organisationOf.
 */
import type { RelatedOrganisation } from '@/common/api/app'
import type { GoodLeader } from '@/common/api/order'
import type { VoteSubject } from '@/common/api/poll'
import { organisations } from '../../records/account/organisations'
import { leadersOf } from '../../records/appointments/leaders'
import { communityById } from '../../records/communities/communities'
import { meetings } from '../../records/meetings/activities'
import { statusOf, type Meeting } from '../../records/meetings/meeting'
import { service } from '../../service'

/**
 * Both IDs must exist in the organisation records, or the first list loses a choice.
 */
const [hushu, westLake] = [2001, 2002]
/**
 * Meetings in 西湖区 count as 2002 and those in all other regions as 2001, so any other orgId gets an
 * empty list of subjects.
 */
const organisationOf = ({ communityId }: Meeting) => (communityById(communityId).regionName === '西湖区' ? westLake : hushu)

/** Serves the choices for an appointment that is added by hand. */
export default service({
  'POST /sec/ma/user/org/relate': (): RelatedOrganisation[] =>
    organisations.filter(({ orgId }) => [hushu, westLake].includes(orgId)).map(({ orgId, orgName }) => ({ orgId, orgName })),

  'GET /poll/org/subject/list': ({ query }): Pick<VoteSubject, 'code' | 'title'>[] =>
    meetings
      .filter((meeting) => organisationOf(meeting) === Number(query.orgId) && statusOf(meeting) >= 5)
      .map(({ code, title }) => ({ code, title })),

  'POST /order/good/leader/list': ({ body }): GoodLeader[] => leadersOf(body.sCode, body.type),
})
