/*
 * Answers an older set of vote routes by renaming and regrouping the fields of the meeting
 * records. A meeting is found by its id, and a topic's code goes out as voteId, which the result
 * route takes back. The counting rules make the same round trip: the config route hands them out,
 * and the result route reads them from its query rather than from the topic.
 */
import type {
  ChoiceReport,
  FromMostReportConfig,
  SrSubjectDetail,
  SrVoteAndChoice,
  VoteActivitySummary,
  VoteResultReport,
} from '@/common/api/vote'
import type { OptionResult, TopicResultConfig } from '@/common/api/pollResults'
import { communityById } from '../../records/communities/communities'
import { meetingById } from '../../records/meetings/activities'
import { onlineSettingsOf } from '../../records/meetings/onlineSettings'
import { participation, percent } from '../../records/meetings/rates'
import { countOptions } from '../../records/meetings/tally'
import { topicByCode, topicsOf, type Topic } from '../../records/meetings/topics'
import { service } from '../../service'

function voteOf({ code, title, buttonList, fastButtonList, optionList, ...topic }: Topic): SrVoteAndChoice {
  const offers = (type: number) => fastButtonList.some((button) => button.type === type)
  const { minPartySelect, maxPartySelect, minNum, maxNum } = topic
  // In style mode 1 the value falls as buttons are added: two buttons give 2, three give 1. Any
  // other mode gives 4.
  const buttonType = topic.buttonStyleMode === 1 ? 4 - buttonList.length : 4
  // A negative maximum means that there is no limit for party members, so the setting is null; a
  // maximum of 0 is still sent as a limit.
  return {
    voteId: code,
    voteTopic: title,
    buttonType,
    minNum,
    maxNum,
    fromMostButton: offers(4),
    allOpposeButton: offers(7),
    allWaiverButton: offers(8),
    minSelectNum: topic.minAgreeNum,
    maxSelectNum: topic.maxAgreeNum,
    setting: maxPartySelect < 0 ? null : { partyMembersMinSelect: minPartySelect, partyMembersMaxSelect: maxPartySelect },
    srVoteChoiceList: optionList.map((option) => ({
      choiceImgUrl: option.image ?? '',
      choiceValue: option.title,
      choiceDescText: option.description,
    })),
  }
}

/**
 * Two groups of the tally are merged into noChoiceNum: 12 in noSelect and 5 in allNoSelect give
 * 17. The counts are read without a check, so the tally has to supply these groups for every
 * option.
 */
const choiceOf = ({ optionName, noSelect, allNoSelect, agree, disagree, abandon, ...result }: OptionResult): ChoiceReport => ({
  choiceName: optionName,
  voteRightNum: result.rightNum,
  voteRightNumPercent: result.rightNumPercent,
  voteRightArea: result.rightArea,
  voteRightAreaPercent: result.rightAreaPercent,
  noChoiceNum: noSelect!.count + allNoSelect!.count,
  agreeNum: agree!.count,
  disAgreeNum: disagree!.count,
  abandonNum: abandon!.count,
})

export default service({
  'POST /vote/org/subject/new/list.do': ({ body }): { rstLst: VoteActivitySummary[] } => {
    // The summary covers the first turnout range alone, even if the meeting has more.
    const [range] = meetingById(body.subjectInsId).turnout
    // totalPeople carries voting rights, and both shares are taken of the whole range rather than
    // of those who voted.
    const analysisData = participation(range).map(({ rights, area }) => ({
      totalPeople: rights,
      peoplePercent: percent(rights, range.totalVotes),
      totalArea: area,
      areaPercent: percent(area, range.totalArea),
    }))
    const summary = {
      hasVotePercent: percent(range.votes, range.totalVotes),
      hasVoteAreaPercent: percent(range.area, range.totalArea),
      analysisData,
    }
    return { rstLst: [summary] }
  },

  'GET /vote/party/querySrSubjectDetail.do': ({ query }): SrSubjectDetail => {
    const { code, title, image, communityId, publishChannels, turnout, contactList } = meetingById(query.subjectInsId)
    // A meeting may have no contact list or an empty one; extInfo is null in both cases.
    const contact = contactList?.[0]
    return {
      subjectInsName: title,
      imgUrl: image,
      voteAreaName: communityById(communityId).name,
      publishChannelName: publishChannels,
      authLevelName: '短信认证',
      totalPeople: turnout[0].totalVotes,
      totalArea: turnout[0].totalArea,
      extInfo: contact ? { contactInfo: { name: contact.contactName, phoneNum: contact.contactPhone ?? '' } } : null,
      needSign: onlineSettingsOf(code).signSwitch ? 1 : 2,
      srVoteAndChoices: topicsOf(code).map(voteOf),
    }
  },

  'GET /vote/party/getNewFromMostReportConfig.do': ({ query }): FromMostReportConfig => {
    // The first topic speaks for the whole meeting, so there must be at least one. abandonToAgree
    // is taken out of the answer, and passiveToAbandon leaves under the longer name that the
    // result route reads back.
    const { passiveToAbandon, abandonToAgree, ...rules } = topicsOf(meetingById(query.subjectInsId).code)[0].rules
    return { ...rules, passiveToToAbandon: passiveToAbandon }
  },

  'GET /vote/party/getNewVoteNumAreaReport.do': ({ query }): { reportData: { voteResultLst: VoteResultReport[] } } => {
    const topic = topicByCode(query.voteId)
    // Query values arrive as text, and the text "false" would count as true in a condition. Other
    // keys such as voteId become false here and travel along.
    const asked = Object.fromEntries(Object.entries(query).map(([key, value]) => [key, value === 'true']))
    // The fixed entries follow the spread, so an abandonToAgree in the query has no effect.
    const rules = {
      ...asked,
      passiveToAbandon: asked.passiveToToAbandon,
      abandonToAgree: false,
    } as unknown as TopicResultConfig
    const results = countOptions(topic, rules)
    const report = {
      voteName: topic.title,
      voteType: topic.topicType,
      takeVoteNum: results[0].most!.count,
      choiceReportLst: results.map(choiceOf),
    }
    return { reportData: { voteResultLst: [report] } }
  },
})
