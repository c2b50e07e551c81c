/*
 * Keeps the contents recorded at project nodes and in work logs, decides who may see them and
 * shapes them for replies. A content carries a scope, which `maySee` judges and `scopeReply` words
 * for the app. `storeContent` creates or changes a content; a scope that was sent passes through
 * `scopeSent`, which also remembers it as the user's last choice. `recordOf` adds the fields that
 * file nodes and vote nodes need on top of the stored ones.
 */
import type { ContentFile, NodeContent, RecordedContent, VisibilityReply } from '@/common/api/nodeContents'
import { nodeTypes } from '@/common/api/teamworkCodes'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { collection } from '../../collection'
import { demoFile } from '../../files'
import { fail } from '../../service'
import { day, minutesAgo, now } from '../../time'
import type { User } from '../account/users'
import { meetings } from '../meetings/activities'
import { formerColleague, staffRefs, staffTags } from './staffTags'

/**
 * Who may see a content besides its author. Type 1 is open to all, type 2 to nobody else, and type
 * 3 to the people in `userList` and the members of the tags. Both lists count for type 3 alone.
 */
export interface Scope {
  type: number
  tagCodes: string[]
  userList: MemberRef[]
}

/** Content that was recorded at a node, or in a work log without a node. */
export interface StoredContent {
  code: string
  nodeCode?: string
  authorCode: string
  authorName: string
  /**
   * `contentsOf` compares these times as text, so their format must sort by time as it stands.
   */
  doneDate: string
  memberList: MemberRef[]
  /** Time to the minute; empty if it isn't given. */
  startDate: string
  endDate: string
  describe: string
  place: string
  imageList: string[]
  fileList: ContentFile[]
  /** Code of the meeting for which a vote node stands. */
  subjectCode?: string
  scope: Scope
  /** Codes of the schedules that the content names. */
  scheduleCodes: string[]
  /** True for a draft. Only the author's list of drafts shows the content. */
  isDraft?: boolean
}

/**
 * A function, so that contents don't share one scope object and its lists.
 */
const everybody = (): Scope => ({ type: 1, tagCodes: [], userList: [] })
/** Returns the addresses of a content's photos. Each photo has its own address, even if two photos show the same picture. */
const photos = (...numbers: (number | string)[]) =>
  numbers.map((number, place) => `${demoFile(typeof number === 'number' ? `demo-wall-${number}.svg` : number)}?photo=${place + 1}`)
const notice = (name: string): ContentFile => ({ name, url: demoFile('锦绣江南花园三期业主大会公告.pdf') })

/**
 * The position of a text matters: it sets the code, the day, the members and the photos of the
 * content, and `ofWork` refers to it. A text put in the middle shifts all of these for the ones
 * after it.
 */
const work = [
  '在 3 幢、5 幢门厅张贴会议公告，拍照留存；5 幢 2 单元门禁损坏，已请物业当天修复。',
  '小区主出入口设置宣传点，发放资料 126 份，解答业主提问 31 人次。\n主要疑问：合同期限、物业费调整幅度、公共收益归属。\n已记入问答汇总，明日上午由街道统一答复。\n未到场的楼幢将于周末再次上门。',
  '补贴被雨水打湿的公告 4 处。',
  '与楼栋长核对公告覆盖情况，北苑组团已全部完成。',
  '更换南门公告栏玻璃。',
  '张贴第二批公告，内容增加投票截止时间。',
  '地下车库电梯厅补充公告 6 张。',
  '回收过期公告。',
  '巡查公告完好情况。',
  '电子屏滚动播放会议通知。',
  '业主反映 7 幢未见公告，现场核实后补贴。',
  '公告张贴收尾，资料交社区备案。',
]

/** Texts of work logs without a node; the last three are drafts. */
const ownLogs = [
  '学府雅居东苑公告栏已换上新的议事规则。',
  '整理上周 32 份纸质意见表，已扫描归档。',
  '个人备忘：周五前联系街道确认备案时间。',
  '陪同第三方查看地下车库排水沟，共 7 处需要疏通。',
  '楼道堆物巡查：3 幢 <2 单元> 仍有 2 处未清理。',
  '业主来访记录（待补充联系方式）',
  '',
]

/**
 * The numbers passed to `content` have to differ, as they become the codes. The logs of `ownLogs`
 * take 22 to 28 and the next content has 29, so an eighth log would need another range.
 */
export const nodeContents = collection<StoredContent>(() => {
  const people = staffRefs()
  const [chief] = people
  // The number sets both code and age: 5 gives NR3005, done five days ago at 17:20. `given` is
  // spread last, so it can replace any default, including author and time.
  const content = (number: number, nodeCode: string | undefined, given: Partial<StoredContent>): StoredContent => ({
    code: `NR${3000 + number}`,
    nodeCode,
    authorCode: 'OP1001',
    authorName: chief!.name,
    doneDate: day(-number, '17:20'),
    memberList: [chief!],
    startDate: '',
    endDate: '',
    describe: '',
    place: '锦绣江南花园三期',
    imageList: [],
    fileList: [],
    scope: everybody(),
    scheduleCodes: [],
    ...given,
  })
  // Extra fields by index in `work`, for cases that the pattern doesn't produce: named schedules,
  // a restricted scope with a file, and a member who has left the staff.
  const ofWork: Record<number, Partial<StoredContent>> = {
    0: { scheduleCodes: ['RC1001', 'RC1004'] },
    1: {
      scope: { type: 3, tagCodes: ['BQ01', 'BQ02'], userList: [people[7]] },
      fileList: [notice('业主问答汇总（第一批）.pdf')],
    },
    3: { memberList: [chief!, formerColleague] },
  }
  // Extra fields for the first logs of `ownLogs`, by index. Later logs find undefined here, and
  // spreading that adds nothing.
  const ofOwnLog: Partial<StoredContent>[] = [
    { doneDate: minutesAgo(430), place: '学府雅居东苑' },
    { place: '', scope: { type: 3, tagCodes: ['BQ01'], userList: [] } },
    { scope: { type: 2, tagCodes: [], userList: [] } },
  ]
  // Members and photos vary with the index. Index 5 takes slice(1, 4), three people; index 1 takes
  // slice(1, 6), five people. Indexes 1 and 6 get 20 photos, which repeat four pictures. An even
  // index also gets a start and an end on the day it was done: index 2 has number 3, so all its
  // times lie on day -3. Own logs from index 4 on become drafts.
  return [
    ...work.map((describe, index) =>
      content(index + 1, 'XM2001-2-1', {
        describe,
        memberList: people.slice(index % 4, (index % 4) + 1 + (index === 1 ? 4 : index % 3)),
        ...(index % 2 ? {} : { startDate: day(-index - 1, '09:00').slice(0, 16), endDate: day(-index - 1, '11:30').slice(0, 16) }),
        imageList: [
          photos(1, 2, 3),
          photos(...Array.from({ length: 20 }, (_, place) => (place % 4) + 1)),
          [],
          photos('demo-community.svg'),
          photos(2, 4),
        ][index % 5],
        ...ofWork[index],
      }),
    ),
    content(16, 'XM2001-1-1', { describe: '筹备组名单公示期满，无异议。', imageList: photos('demo-paper-1.svg') }),
    content(17, 'XM2001-1-2', { describe: '业主名册核对完毕，缺 23 户联系方式，已列入补录清单。', place: '社区二楼会议室' }),
    content(18, 'XM2001-1-3', { fileList: [notice('业主大会议事规则（草案）.pdf'), notice('草案修订说明.pdf')] }),
    content(19, 'XM2001-4-2', { fileList: [notice('表决结果公告.pdf')], scope: { type: 2, tagCodes: [], userList: [] } }),
    content(20, 'XM2001-3-1', { subjectCode: 'VS1001', place: '' }),
    content(60, 'XM2001-3-5', { subjectCode: 'VS1024', place: '' }),
    ...ownLogs.map((describe, index) =>
      content(22 + index, undefined, {
        describe,
        memberList: people.slice(index, index + 1 + (index % 5)),
        imageList: [photos('demo-community.svg'), [], photos(1, 2, 3, 4, 1, 2, 3)][index % 3],
        ...ofOwnLog[index],
        isDraft: index > 3 ? true : undefined,
      }),
    ),
    content(29, 'XM2003-2-2', {
      describe:
        '3 幢东立面铲除空鼓 86 平方米，基层含水率合格，可以进入挂网；5 幢脚手架连墙件缺 2 处，已停工整改。\n8 幢北侧发现旧防水层脱开，长约 4 米，需要增补工程量。监理、施工和业委会三方现场签字，照片按轴线编号存档。',
      doneDate: minutesAgo(25),
      place: '学府雅居东苑东门岗亭',
      memberList: people.slice(0, 2),
      imageList: photos(2, 3, 4),
      scheduleCodes: ['RC1005'],
      startDate: day(-1, '14:00').slice(0, 16),
      endDate: day(-1, '17:30').slice(0, 16),
      fileList: [notice('隐蔽工程验收记录.pdf'), notice('增补工程量确认单.pdf')],
    }),
    content(30, 'XM2002-3-2', {
      describe: '昨晚补访 26 户，收回选票 19 张，其余约在周六上午。',
      doneDate: minutesAgo(290),
      place: '',
      authorCode: 'OP1006',
      authorName: '方志平',
      memberList: people.slice(2, 5),
      imageList: photos('demo-paper-1.svg', 'demo-paper-2.svg'),
    }),
    content(31, 'XM2004-1-1', {
      describe: '楼道堆物 7 处，已与户主约定本周清理。',
      doneDate: day(-1, '07:05'),
      place: '湖墅片区 A 组',
      imageList: photos('demo-lift-door.svg'),
    }),
    content(21, 'XM2003-1-1', { describe: '东立面 5 层以下空鼓明显，裂缝 12 处。', imageList: photos(3, 4), place: '学府雅居东苑 2 幢' }),
  ]
})

/** Returns the published contents of a node, the newest first. */
export const contentsOf = (nodeCode: string) =>
  nodeContents
    .filter((content) => content.nodeCode === nodeCode && !content.isDraft)
    .sort((one, other) => other.doneDate.localeCompare(one.doneDate))
export function maySee(
  { scope, authorCode }: Pick<StoredContent, 'scope' | 'authorCode'>,
  { opCode, phone }: Pick<User, 'opCode' | 'phone'>,
): boolean {
  // The author is let through before the type is looked at, so a content of type 2 stays visible
  // to the person who wrote it.
  if (scope.type === 1 || authorCode === opCode) return true
  // The members of a tag are read at the time of the call, so a change to a tag also changes who
  // sees older contents. A tag code that no longer exists adds nobody. People are matched by
  // phone, not by `opCode`.
  const named = [...scope.userList, ...staffTags.filter(({ code }) => scope.tagCodes.includes(code)).flatMap(({ members }) => members)]
  return scope.type === 3 && named.some((person) => person.phone === phone)
}

/** Returns a content. Fails if the content is hidden from this user. */
export function seenContent(user: Pick<User, 'opCode' | 'phone'>, code: unknown): StoredContent {
  const content = nodeContents.find((one) => one.code === code) ?? fail('内容不存在或已删除')
  // A hidden content fails with another message than a missing one.
  return maySee(content, user) ? content : fail('该内容未对您公开')
}

/**
 * For types 1 and 2 both lists are undefined, even if the scope still holds entries. For type 3
 * the names and counts come from the tags as they are now, and a tag that is gone drops out.
 */
export const scopeReply = ({ type, tagCodes, userList }: Scope): VisibilityReply => ({
  type,
  userList: type === 3 ? userList : undefined,
  tagList:
    type === 3
      ? staffTags
          .filter(({ code }) => tagCodes.includes(code))
          .map(({ code, name, members }) => ({
            code,
            name,
            relateUserCount: members.length,
            relateUserText: members.map((member) => member.name).join('、'),
          }))
      : undefined,
})

/** Returns a recorded content as replies contain it. `type` is the type of the node. */
export function recordOf({ describe, place, imageList, fileList, subjectCode }: StoredContent, type?: number): RecordedContent {
  // If the meeting can't be found, the reply is the plain record without any subject fields.
  const meeting = subjectCode ? meetings.find(({ code }) => code === subjectCode) : undefined
  // At a file node, the first file's name and address are also put at the top level. Without a
  // file, or at another type of node, the spread adds nothing. `storeContent` goes the other way
  // and turns a single `url` and `name` into a list of files.
  const record = {
    describe,
    place,
    imageList,
    fileList,
    thumbImageList: imageList.map((url) => `${url}!200!200`),
    ...(type === nodeTypes.file && fileList[0]),
  }
  if (!meeting) return record
  const { title: subjectTitle, image, startDate, endDate } = meeting
  // The dates are those of the meeting, cut to the minute, not the start and end stored with the
  // content.
  return { ...record, subjectCode, subjectTitle, image, startDate: startDate.slice(0, 16), endDate: endDate.slice(0, 16) }
}

/** Scopes that users have chosen for a content or a schedule, the latest first. */
const lastScopes = collection<{ opCode: string; scope: Scope }>(() => [
  { opCode: 'OP1001', scope: { type: 3, tagCodes: ['BQ01'], userList: staffRefs().slice(9, 10) } },
])

/**
 * Takes the first match, which is the latest because `scopeSent` adds at the front. A user who
 * hasn't chosen a scope yet gets undefined.
 */
export const lastScopeOf = ({ opCode }: Pick<User, 'opCode'>) => lastScopes.find((last) => last.opCode === opCode)?.scope

/** Returns the scope that a call has sent, and remembers it as this user's last choice. */
export function scopeSent(sent: NonNullable<NodeContent['visibilityRequest']>, { opCode }: Pick<User, 'opCode'>): Scope {
  // Lists that weren't sent become empty, because `maySee` spreads one and searches the other
  // without a check.
  const scope = { type: sent.type, tagCodes: sent.tagCodeList ?? [], userList: sent.userList ?? [] }
  lastScopes.unshift({ opCode, scope })
  return scope
}

/**
 * Starts above the codes of the built-in contents, which end at NR3060; the first new one is
 * NR5001.
 */
let lastContent = 5000

/** Stores a new content, or writes the sent fields into `changed`. Fields that weren't sent stay as they are. */
export function storeContent(body: NodeContent, user: User, changed?: StoredContent): StoredContent {
  // With `changed`, the code, node, author and time of the first entry stay, since `sent` below
  // has none of them. It also lacks `scheduleCodes` and `isDraft`, so this method doesn't take
  // these two from the call.
  const stored = changed ?? {
    code: `NR${++lastContent}`,
    nodeCode: body.nodeCode,
    authorCode: user.opCode,
    authorName: user.name,
    doneDate: now(),
    memberList: [],
    startDate: '',
    endDate: '',
    describe: '',
    place: '',
    imageList: [],
    fileList: [],
    scope: everybody(),
    scheduleCodes: [],
  }
  const { describe, place, memberList, imageList, fileList, subjectCode, startDate, endDate, visibilityRequest: scope } = body
  // A list of files wins over a single `url`; a `url` without a name gets an empty one. With
  // neither, the value is undefined and the stored files stay. Building this object already has an
  // effect: a scope that was sent is remembered as the user's last choice.
  const sent = {
    describe,
    place,
    memberList,
    imageList,
    subjectCode,
    fileList: fileList ?? (body.url ? [{ name: body.name ?? '', url: body.url }] : undefined),
    startDate: startDate?.slice(0, 16),
    endDate: endDate?.slice(0, 16),
    scope: scope && scopeSent(scope, user),
  }
  // `Object.assign` would copy undefined over stored values, so those entries are dropped first.
  // Empty values pass: a call with `describe` '' and no `place` clears the text and keeps the
  // place.
  Object.assign(stored, Object.fromEntries(Object.entries(sent).filter(([, value]) => value !== undefined)))
  // A changed content is already in the collection, and pushing it again would list it twice.
  if (!changed) nodeContents.push(stored)
  return stored
}
