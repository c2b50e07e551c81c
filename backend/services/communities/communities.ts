/*
 * Serves communities to the agents that manage them: lists, details, registration, QR codes, the
 * opening right and the contacts for it. Handlers look up the shared community record first and
 * change it in place, so the other services see a change at once. Rights and contacts live in
 * lists of their own. An edit can also move a refused community back into the audit.
 */
import { randomUUID } from 'node:crypto'
import QRCode from 'qrcode'
import type { AgentCommunityRow, AuthorizedCommunity, CommunityRight, ManageContact, ResCommunityDetail } from '@/common/api/res'
import { authorizedCommunities, communities, communityById } from '../../records/communities/communities'
import { communityRights, contacts, rightOf } from '../../records/communities/communityRights'
import { fromForm, registerCommunity, type RegistrationForm } from '../../records/communities/registration'
import { remove } from '../../collection'
import { fail, service, type Call } from '../../service'

/**
 * Forms in which servers of the platform send a QR code, by community: as a data URL, in `result` instead of `data`, or not at all.
 * All other communities get the code as bare Base64.
 */
const codeForms: Record<number, (image: string) => unknown> = {
  // Sends the complete data URL, prefix included.
  3004: (image) => image,
  // Builds the whole response itself, because the result sits in another field than usual. `bare`
  // is defined further down, which works since this function runs only on a request.
  3005: (image) => Response.json({ code: '0000', msg: '操作成功', result: bare(image) }),
  3006: () => null,
}
/**
 * Cuts the prefix off a data URL: "data:image/png;base64,AAAA" becomes "AAAA".
 */
const bare = (dataUrl: string) => dataUrl.split(',')[1]

export default service({
  'GET /res/ma/auth/community/list': ({ user }) =>
    authorizedCommunities(user).map((community): AuthorizedCommunity => {
      const { communityId, name, imgUrl, provId, provName, cityId, cityName, regionId, regionName } = community
      const place = { provId, provName, cityId, cityName, regionId, regionName }
      return { communityId, communityName: name, communityImage: imgUrl, ...place }
    }),

  'GET /res/community/getListByAgent': ({ query, user }): { retLst: AgentCommunityRow[]; total: number } => {
    // Query values arrive as text, so "all" is the string '-1', and numbers are converted where
    // they are used.
    const { communityName = '', checkStatus = '-1', start = 0, size = 20 } = query
    const found = communities.filter(
      (community) =>
        community.agentId === user.orgId &&
        community.name.includes(communityName) &&
        (checkStatus === '-1' || community.checkStatus === Number(checkStatus)),
    )
    // A page holds at most 20 rows, even if more are asked for: start 20 and size 50 give the rows
    // 20 to 39. `total` counts all matches, not just the page.
    return { retLst: found.slice(Number(start), Number(start) + Math.min(Number(size), 20)), total: found.length }
  },

  'GET /vote/res/getRescommunityDtlInfo.do': ({ query }): ResCommunityDetail => {
    const community = communityById(query.communityId)
    return { ...community, communityName: community.name }
  },

  'POST /vote/res/createCommunity.do': ({ body, user }: Call<RegistrationForm>) => {
    registerCommunity(body, user)
  },

  // A refused community that has been put right goes back to the auditors.
  'POST /vote/res/updateResCommunity.do': ({ body }: Call<RegistrationForm>) => {
    const community = communityById(body.communityId)
    // For a status other than 3 the condition yields false, which `Object.assign` ignores, so
    // status and audit remark stay as they are. The condition is evaluated before anything is
    // copied into the community.
    Object.assign(community, fromForm(body), community.checkStatus === 3 && { checkStatus: 1, checkDesc: '' })
  },

  'GET /s/poll/subject/qr/image/base64': async ({ query, origin }) => {
    // Takes the id from the record, not from the query, so the address in the code and the lookup
    // in `codeForms` use the stored value.
    const { communityId } = communityById(query.communityId)
    const image = await QRCode.toDataURL(`${origin}/community/${communityId}`, { width: 360, margin: 2 })
    return (codeForms[communityId] ?? bare)(image)
  },

  'GET /res/community/right/get': ({ query }) => rightOf(communityById(query.communityId).communityId),

  'POST /res/community/right/change': ({ body }: Call<CommunityRight>) => {
    const { communityId } = communityById(body.communityId)
    // Checked before the old right is removed, so a refused request leaves that right in place.
    if (body.openRight === 1 && body.contact.length === 0) fail('请选择联系人')
    // Removing before adding keeps a single right per community. The id from the record replaces
    // the one in the body, so that the strict comparison finds it next time.
    remove(communityRights, (right) => right.communityId === communityId)
    communityRights.push({ ...body, communityId })
  },

  'GET /res/manage/contact/list': ({ query }) => contacts.filter(({ name }) => name.includes(query.name ?? '')),

  'POST /res/manage/contact/add': ({ body }: Call<Omit<ManageContact, 'code'>>) => {
    contacts.push({ code: `CT${randomUUID().slice(0, 8)}`, name: body.name, phone: body.phone })
  },

  'POST /res/manage/contact/modify': ({ body }: Call<ManageContact>) => {
    const contact = contacts.find(({ code }) => code === body.code) ?? fail('联系人不存在')
    // The code stays the same, since it is what later changes and deletions find the contact by.
    Object.assign(contact, { name: body.name, phone: body.phone })
  },

  'POST /res/manage/contact/del': ({ body }) => remove(contacts, ({ code }) => code === body.code),
})
