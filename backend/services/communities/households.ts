/*
 * Serves households, the address tree above them, their residents, phone numbers and tags.
 * Requests name houses by customer code or by address id, and handlers turn these into shared
 * household records and change them in place. Residents are written by `putResident` for adding
 * and modifying alike; only modifying passes an existing person's code. Before a change, the
 * client can ask for the owner's other houses and for the running activities that the change would
 * affect.
 */
import type {
  Household as HouseholdRow,
  HouseholdQuery,
  HouseOwnerAddition,
  HouseOwnerChange,
  HouseOwners,
  HouseTag,
  HouseTagChange,
  MultipleHouseInfo,
} from '@/common/api/crm'
import type { AddrChildNode, HouseMatch, StructureNode } from '@/common/api/res'
import type { PageOfRows } from '@/common/utils/request'
import { addresses, addressesBelow } from '../../records/communities/addresses'
import { meetings } from '../../records/meetings/activities'
import { isRunning, takesPart } from '../../records/meetings/meeting'
import { authorizedCommunities } from '../../records/communities/communities'
import {
  allPhones,
  householdByCode,
  householdByHouse,
  households,
  housesOfOwner,
  ownerCertCodes,
  ownerNames,
  putResident,
  type Household,
} from '../../records/communities/households'
import { houseTags, tagText } from '../../records/communities/houseTags'
import { roleNames, type Role } from '../../records/communities/residents'
import { surveys } from '../../records/surveys/surveys'
import { remove } from '../../collection'
import { fail, pageOf, service, type Call } from '../../service'

/**
 * Leaves out the person's code and the houses, which `putResident` takes as separate arguments.
 */
const fromForm = ({ name, roleType, headImg, phoneNums }: Omit<HouseOwnerChange, 'code' | 'custCodes'>) => ({
  name,
  role: roleType as Role,
  headImage: headImg,
  phoneNums,
})

/**
 * Joins the names and numbers of a household into single texts, the same ones that the search of
 * the list looks through.
 */
const rowOf = (household: Household): HouseholdRow => ({
  code: household.custCode,
  houseId: household.houseId,
  houseName: household.houseName,
  ownerName: ownerNames(household),
  buildArea: household.buildArea,
  phoneNum: allPhones(household),
  tagList: household.tags.map(({ tagCode, remark }) => ({ text: tagText(tagCode), remark })),
})

/**
 * The result of `housesOfOwner` includes the given house, so it takes more than one entry to count
 * as multiple.
 */
function multipleHouses(household: Household): MultipleHouseInfo {
  const houses = housesOfOwner(household)
  return {
    isMultiple: houses.length > 1,
    baseVoterHouseLst: houses.map((house) => ({
      custCode: house.custCode,
      addrId: house.houseId,
      houseName: house.houseName,
      userName: ownerNames(house),
      totalBillId: allPhones(house),
      totalCertCode: ownerCertCodes(house),
    })),
  }
}

/**
 * Builds the tree from the top down, without the houses themselves, which are level 5. The
 * recursion ends at level 4 with an empty list of children.
 */
const structureBelow = (above: unknown): StructureNode[] =>
  addressesBelow(above)
    .filter(({ level }) => level < 5)
    .map(({ addrId, level, singleName }) => ({
      key: addrId,
      title: singleName,
      level,
      children: level < 4 ? structureBelow(addrId) : [],
    }))

/**
 * Looks up the whole list before the caller's loop starts, so no house is changed until every code
 * has been looked up.
 */
const all = (custCodes: string[]) => custCodes.map(householdByCode)

export default service({
  'POST /crm/dm/cust/list': ({ body, user }: Call<HouseholdQuery>): PageOfRows<HouseholdRow> => {
    const { communityId, name = '', groupId, tagCodeList = [] } = body
    // Without a community, the search covers those that the user is authorised for.
    const communityIds = communityId ? [Number(communityId)] : authorizedCommunities(user).map((community) => community.communityId)
    // All given conditions must hold, and an empty one is skipped. Among several tags, one match
    // is enough. A group matches at any depth, because the household's path is searched for its
    // id.
    const found = households.filter(
      (household) =>
        communityIds.includes(household.communityId) &&
        (!groupId || household.path.includes(Number(groupId))) &&
        (tagCodeList.length === 0 || household.tags.some(({ tagCode }) => tagCodeList.includes(tagCode))) &&
        (!name || [household.houseName, ownerNames(household), allPhones(household)].some((text) => text.includes(name))),
    )
    // Pages first and builds rows afterwards, so texts are joined only for the households shown,
    // while the totals still count all matches.
    const page = pageOf(found, body)
    return { ...page, data: page.data.map(rowOf) }
  },

  // Type -1 means all.
  'GET /crm/cust/tag/list': ({ query }) => houseTags.filter(({ type }) => query.type === '-1' || type === Number(query.type)),

  'GET /vote/res/getAddrNodeById.do': ({ query }): AddrChildNode[] =>
    addressesBelow(query.id).map(({ addrId, level, name, singleName }) => ({
      id: addrId,
      name,
      singleName,
      spellName: name,
      level,
      isLeaf: level === 5 ? 1 : 0,
    })),

  'GET /vote/res/queryCommunityStructure.do': ({ query }) => structureBelow(query.communityId),

  'GET /res/house/get': ({ query }): HouseMatch[] =>
    addresses
      .filter(({ level, path, name }) => level === 5 && path[0] === Number(query.communityId) && name.includes(query.houseName ?? ''))
      .map(({ addrId, name }) => ({ id: addrId, name })),

  'GET /vote/res/getNextBuildInfoByAddrId.do': ({ query }) => ({
    retLst: addressesBelow(query.addrId).map(({ addrId, singleName: name }) => ({ addrId, name })),
  }),

  'GET /crm/dm/house/owner/list': ({ query }): HouseOwners => {
    const { residents, phoneNums } = householdByCode(query.custCode)
    return { owners: residents.map((resident) => ({ ...resident, roleMsg: roleNames[resident.role] })), phoneNums }
  },

  'POST /crm/dm/house/owner/add': ({ body }: Call<HouseOwnerAddition>) =>
    putResident([...new Set([body.houseId, ...body.houseIds].map(Number))].map(householdByHouse), fromForm(body)),

  'POST /crm/dm/house/owner/modify': ({ body }: Call<HouseOwnerChange>) => {
    // Someone may have deleted the person while the form was open. Without this check, saving the
    // form would bring them back. All households are searched, as the person may live in others
    // than the chosen ones.
    if (!households.some(({ residents }) => residents.some(({ code }) => code === body.code))) fail('住户不存在')
    // Changes the person in the listed houses only. Another house with the same person keeps the
    // old data.
    putResident(all(body.custCodes), fromForm(body), body.code)
  },

  'POST /crm/dm/house/owner/delete': ({ body }: Call<{ code: string; custCodes: string[] }>) => {
    // Works on each household's own list, so the person stays in houses that aren't listed.
    for (const { residents } of all(body.custCodes)) remove(residents, ({ code }) => code === body.code)
  },

  'POST /crm/dm/cust/phone/add': ({ body }: Call<{ custCodes: string[]; phoneNums: string[] }>) => {
    // The set drops repeated numbers and keeps the order: 1, 2 joined with 2, 3 gives 1, 2, 3.
    for (const household of all(body.custCodes)) household.phoneNums = [...new Set([...household.phoneNums, ...body.phoneNums])]
  },

  'POST /crm/dm/cust/phone/remove': ({ body }: Call<{ custCodes: string[]; phoneNum: string }>) => {
    // Touches the numbers of the house itself. Those that belong to a resident are kept with the
    // resident and stay.
    for (const { phoneNums } of all(body.custCodes)) remove(phoneNums, (phoneNum) => phoneNum === body.phoneNum)
  },

  'POST /crm/modify/involve/activity/list': ({ body }: Call<{ custCodeList: string[] }>) => {
    const houses = all(body.custCodeList)
    // One affected house is enough for an activity to be named, and each activity appears once,
    // however many of the houses take part.
    const touched = [...meetings, ...surveys].filter(
      (activity) => isRunning(activity) && houses.some((house) => takesPart(house, activity)),
    )
    if (touched.length === 0) return ''
    return `该房屋正在参与${touched.map(({ title }) => `【${title}】`).join('、')}，修改后将影响活动的票权数，是否确认提交？`
  },

  'GET /crm/cust/ins/tag/list': ({ query }) => {
    const { tags } = householdByCode(query.code)
    // Goes through all known tags, not just those of the house, so the form can offer the unset
    // ones as well. These get `chooseFlag` false.
    return houseTags.map(({ code, text }): HouseTag => {
      const set = tags.find(({ tagCode }) => tagCode === code)
      return { tagCode: code, text, chooseFlag: Boolean(set), remark: set?.remark ?? '' }
    })
  },

  'POST /crm/cust/ins/tag/modify': ({ body }: Call<HouseTagChange>) => {
    // Checks all tags before the first household changes, so an unknown one leaves every household
    // as it was.
    if (!body.tagList.every(({ tagCode }) => houseTags.some(({ code }) => code === tagCode))) fail('标签不存在')
    // Replaces the whole set of tags, so an empty list clears them. Each household gets new
    // objects, and a later change to one can't show up in another.
    for (const household of all(body.custList)) household.tags = body.tagList.map(({ tagCode, remark }) => ({ tagCode, remark }))
  },

  'POST /ballot/prediction/multiple/house': ({ body }) => multipleHouses(householdByCode(body.custCode)),
  'GET /ballot/prediction/multiple/house': ({ query }) => multipleHouses(householdByHouse(query.addrId)),
})
