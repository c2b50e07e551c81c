/*
 * Reads and changes the settings of a meeting subject, working on shared record arrays. Online and
 * platform settings are reshaped when read and swapped as whole rows when saved; a data lock is
 * added on the first save and swapped from then on. The other handlers offer evidence channels and
 * unfinished questionnaires to choose from, move waiting evidence to kept and clear the vote
 * counters of one phone. What is saved here is what the next read is built from.
 */
import type { SavedZfConfig, SubjectLockConfig, SubjectOnlineConfig, SubjectZfConfig } from '@/common/api/pollSettings'
import { meetingByCode } from '../../records/meetings/activities'
import { dataLocks, lockGroups, lockOf } from '../../records/meetings/dataLocks'
import { evidence, evidenceUnits, votesOfToday } from '../../records/meetings/evidence'
import { onlineSettings, onlineSettingsOf, relatedQuestionnaires, type OnlineSettings } from '../../records/meetings/onlineSettings'
import { platformSettings, platformSettingsOf } from '../../records/meetings/platformSettings'
import { topicByCode } from '../../records/meetings/topics'
import { questionnaires } from '../../records/questionnaires/projects'
import { fail, service, type Call } from '../../service'

function onlineConfig(subjectCode: unknown): SubjectOnlineConfig {
  // The code leaves the settings under the name `subjectCode` and goes out as `code`, so the
  // answer doesn't hold it twice.
  const { subjectCode: code, ...settings } = onlineSettingsOf(subjectCode)
  return {
    ...settings,
    relateWjs: relatedQuestionnaires(settings),
    // These fields are read-only: the app doesn't send them back.
    code,
    previewSwitch: true,
    phoneSubjectVoteTime: 10,
    wechatSubjectVoteTime: 10,
    ipSubjectVoteTime: 50,
  }
}

function platformConfig(subjectCode: unknown): SubjectZfConfig {
  const { type, syncSwitch, zfRegion, relateList } = platformSettingsOf(subjectCode)
  // Saved rows hold only topic codes, so the titles are looked up on each read.
  const topicsOfCode = (codes: string[]) => codes.map(topicByCode).map(({ code, title }) => ({ code, title }))
  return {
    type,
    syncSwitch,
    zfRegion,
    relateList: relateList.map(({ authCode, targetCodes }) => ({ authCode, topics: topicsOfCode(targetCodes) })),
  }
}

/** Replaces all settings: a setting that wasn't sent is missing afterwards. */
const replace = <Row>(rows: Row[], old: Row, row: Row) => void rows.splice(rows.indexOf(old), 1, row)

export default service({
  // Type 1: settings for voting online; type 3: settings for the government's platform. Other types aren't served here.
  'GET /poll/manage/subject/config/get': ({ query }) => {
    if (query.type === '1') return onlineConfig(query.subjectCode)
    return query.type === '3' ? platformConfig(query.subjectCode) : fail('演示服务未提供此接口')
  },

  'POST /poll/manage/online/config/modify': ({ body }: Call<OnlineSettings>) => {
    // The old row must be the very object in the array: for one that isn't there, `indexOf` gives
    // -1 and `splice` would overwrite the last row.
    replace(onlineSettings, onlineSettingsOf(body.subjectCode), body)
    // The meeting has its own copy of this switch, so both change together. Anything but `true`,
    // such as a missing value, turns it off.
    meetingByCode(body.subjectCode).twcSwitch = body.twcSwitch === true
  },

  'POST /poll/manage/zf/config/modify': ({ body }: Call<SavedZfConfig>) => {
    const old = platformSettingsOf(body.subjectCode)
    // `type` comes after the spread, so the row keeps its old type whatever the body holds.
    replace(platformSettings, old, { ...body, type: old.type })
  },

  'GET /poll/subject/security/config/get': ({ query }): { lockConfig: SubjectLockConfig } => {
    // A subject that was never locked has no row and is shown with these defaults.
    const { open = false, unlockTime = '', lockAuthBusiCodes = [] } = lockOf(meetingByCode(query.subjectCode).code) ?? {}
    return { lockConfig: { open, unlockTime, groups: lockGroups(lockAuthBusiCodes) } }
  },

  'POST /poll/subject/security/config/set': ({ body }) => {
    const { code: subjectCode } = meetingByCode(body.subjectCode)
    // The code of the meeting that was found wins over one inside `lockConfig`.
    const lock = { ...body.lockConfig, subjectCode }
    const old = lockOf(subjectCode)
    // Swapping an existing row keeps a single lock per subject; pushing again would leave two, and
    // `find`-like lookups could return the outdated one.
    if (old) replace(dataLocks, old, lock)
    else dataLocks.push(lock)
  },

  // For surveys, the list also offers to keep no evidence.
  'GET /twc/org/config/channel/get': ({ query }) =>
    query.projectType === '2' ? [{ channel: 0, channelName: '不存证' }, ...evidenceUnits] : evidenceUnits,

  'POST /poll/evidence/reChain': ({ body }) => {
    const votes = evidence.find(({ subjectCode }) => subjectCode === body.subjectCode) ?? fail('活动不存在')
    // All waiting votes become kept in one step: 40 kept and 5 waiting turn into 45 and 0. Calling
    // it again adds 0.
    Object.assign(votes, { kept: votes.kept + votes.waiting, waiting: 0 })
  },

  'POST /poll/vote/limit/reset': ({ body }) => {
    const isOfPhone = ({ subjectCode, phone }: { subjectCode: string; phone: string }) =>
      subjectCode === body.subjectCode && phone === body.phone
    // The counters stay in the list with 0 votes. If the phone has none for this subject, the loop
    // does nothing.
    for (const counter of votesOfToday.filter(isOfPhone)) counter.votes = 0
  },

  'GET /wj/project/not/end/list': ({ query }) =>
    questionnaires
      .filter(({ name, status }) => status !== 4 && name.includes(query.name ?? ''))
      .map(({ name, projectKey }) => ({ name, projectKey })),
})
