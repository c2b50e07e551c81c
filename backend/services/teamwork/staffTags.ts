/*
 * Serves staff tags from the shared `staffTags` array, which the handlers change in place.
 * Renaming a tag, listing its members or replacing them goes through `tagByCode`, so an unknown
 * code is refused, while batch deletion passes over it. The count and joined names in the list are
 * derived from `members` on each request.
 */
import type { StaffTag } from '@/common/api/nodeContents'
import type { StaffTagMember } from '@/common/api/staffTags'
import type { MemberRef } from '@/common/api/teamworkProjects'
import { remove } from '../../collection'
import { staffTags } from '../../records/teamwork/staffTags'
import { fail, service, type Call } from '../../service'

const tagByCode = (code: unknown) => staffTags.find((tag) => tag.code === code) ?? fail('标签不存在或已删除')
/**
 * Null, undefined and blank names are refused; others are kept as trimmed text.
 */
const nameOf = (name: unknown) => String(name ?? '').trim() || fail('标签名称不能为空')

let lastTag = 50

export default service({
  'GET /teamwork/tk/tag/list': (): StaffTag[] =>
    staffTags.map(({ code, name, members }) => ({
      code,
      name,
      relateUserCount: members.length,
      relateUserText: members.map((member) => member.name).join('、'),
    })),

  'POST /teamwork/tk/tag/add': ({ body }: Call<{ name: string }>) => {
    // The counter rises before the name is checked, so a refused name still uses up a number. The
    // first tag gets BQ51.
    const tag = { code: `BQ${++lastTag}`, name: nameOf(body.name), members: [] }
    staffTags.push(tag)
    return { code: tag.code, name: tag.name }
  },

  'POST /teamwork/tk/tag/modify': ({ body }: Call<Pick<StaffTag, 'code' | 'name'>>) => void (tagByCode(body.code).name = nameOf(body.name)),
  'POST /teamwork/tk/tag/del/batch': ({ body }: Call<{ tagCodeList: string[] }>) =>
    remove(staffTags, ({ code }) => body.tagCodeList.includes(code)),
  'GET /teamwork/tk/tag/user/list': ({ query }): StaffTagMember[] =>
    tagByCode(query.tagCode).members.map(({ phone, name }) => ({ phone, userName: name })),
  'POST /teamwork/tk/tag/user/relate/modify': ({ body }: Call<{ code: string; userList: MemberRef[] }>) =>
    void (tagByCode(body.code).members = body.userList),
})
