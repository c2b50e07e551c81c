/*
 * Serves the auditors of communities: search, duplicate check, the audit itself, visibility and
 * sharing with third organisations. An audit moves a community out of status 1, and approval with
 * status 2 also opens it through `openCommunity`. Shares connect a community id to an organisation
 * id in a separate list, and the handlers that add and end them both find an existing one through
 * `shareOf`.
 */
import type { AuditCommunityRow, CommunityAudit, CommunityShareRelation, DupCommunity } from '@/common/api/res'
import type { PageOfRows } from '@/common/utils/request'
import { communities, communityById, openCommunity } from '../../records/communities/communities'
import { communityShares, thirdOrganisations } from '../../records/communities/communityShares'
import { remove } from '../../collection'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * Ids may come as text or as numbers, so they are converted before any strict comparison.
 */
interface Share {
  communityId: number | string
  orgId: number | string
}

const miniProgram = 2

/** Returns a name without an addition in brackets, and without common endings such as "花园". */
const core = (name: string) => name.replace(/[（(].*$/, '').replace(/(小区|社区|公寓|花园|苑)+$/, '') || name

/**
 * Compares in both directions, because either name may be the longer one. "湖滨花园小区" is cut to "湖滨",
 * which "湖滨花园" contains. Names of one character or none match nothing, as they would otherwise hit
 * far too many communities.
 */
const alike = (name: string, other: string) => name.length > 1 && (other.includes(core(name)) || name.includes(core(other)))

const shareOf = ({ communityId, orgId }: Share) =>
  communityShares.find((share) => share.communityId === Number(communityId) && share.orgId === Number(orgId))

export default service({
  'GET /res/community/page': ({ query }): PageOfRows<AuditCommunityRow> => {
    const { search = '', checkStatus } = query
    // The search text may be in the name of the community or of its agent. A missing status lets
    // all through.
    const found = communities.filter(
      ({ name, agentName, ...community }) =>
        (name.includes(search) || agentName.includes(search)) && (!checkStatus || community.checkStatus === Number(checkStatus)),
    )
    return pageOf(found, query)
  },

  'GET /res/community/detail': ({ query }) => communityById(query.id),

  'POST /res/community/enable/change': ({ body }) => {
    const community = communityById(body.communityId)
    // Flips the state, so sending the same request twice restores the old one.
    community.state = community.state === 1 ? 0 : 1
  },

  'POST /res/community/show/channel/change': ({ body }) => {
    const community = communityById(body.communityId)
    // Other channels are accepted without any change.
    if (body.channel === miniProgram) community.showWechatMiniFlag = body.showFlag
  },

  'GET /vote/res/guessDupCommunity.do': ({ query }) =>
    communities
      .filter(({ name, streetId }) => streetId === Number(query.streetId) && alike(query.name ?? '', name))
      .map(({ communityId, name, fullAddr }): DupCommunity => ({ id: communityId, name, fullAddress: fullAddr })),

  'POST /vote/res/checkCommuntityForMg.do': ({ body }: Call<CommunityAudit>) => {
    const community = communityById(body.communityId)
    // Only status 1 is open for an audit. This keeps a community from being opened twice.
    if (community.checkStatus !== 1) fail('当前小区已审核，无法再次审核')
    const { communityName: name, checkStatus, checkDesc } = body
    // The auditor's name for the community replaces the registered one. It is written before the
    // community is opened, so `openCommunity` gets the record with its final name and status.
    Object.assign(community, { name, checkStatus, checkDesc })
    if (checkStatus === 2) openCommunity(community)
  },

  'GET /sec/organize/list': ({ query }) => (query.channelType === 'third' ? thirdOrganisations : []),

  'GET /res/community/agent/relate': ({ query }) =>
    communityShares
      .filter(({ communityId }) => communityId === Number(query.community))
      .map((share): CommunityShareRelation => ({ ...share, orgName: thirdOrganisations.find(({ id }) => id === share.orgId)!.name })),

  'POST /res/ma/community/share': ({ body }: Call<Share>) => {
    const { communityId } = communityById(body.communityId)
    // The organisation must exist in `thirdOrganisations`: the list of shares looks its name up
    // there and relies on finding it.
    const { id: orgId } = thirdOrganisations.find(({ id }) => id === Number(body.orgId)) ?? fail('组织不存在')
    if (shareOf(body)) fail('该小区已共享给此组织')
    // Both ids come from the records and are numbers, as `shareOf` expects. Shares made here can
    // be ended again, unlike those whose flag is off.
    communityShares.push({ communityId, orgId, unbindFlag: true })
  },

  'POST /res/community/agent/relate/unbind': ({ body }: Call<Share>) => {
    const share = shareOf(body) ?? fail('共享关系不存在')
    if (!share.unbindFlag) fail('该组织不允许解绑')
    // Compares by identity, so exactly the share that was checked above goes.
    remove(communityShares, (other) => other === share)
  },
})
