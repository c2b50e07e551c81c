/*
 * Puts markup into the title of a notice and into the name of its community, then checks that the
 * page shows both as text, with the angle brackets as character references.
 */
import { expect, it } from 'vitest'
import { communityById } from '../../records/communities/communities'
import { notices } from '../../records/communities/notices'
import { backend } from '../../testing/calls'

it('shows names in a notice as they were typed', async () => {
  const [notice] = notices
  notice!.title = '<img src=1>'
  communityById(notice!.communityId).name = '<script>1</script>'
  const page = await (await backend.request(`/material/notice/page?id=${notice!.noticeId}`)).text()
  expect(page).toContain('&#60;script&#62;1')
  expect(page).not.toMatch(/<(img|script)/)
})
