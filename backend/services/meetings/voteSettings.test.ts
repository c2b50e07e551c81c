/*
 * Tests that saved vote settings replace the earlier ones and reach the routes that depend on
 * them. The tests read the current settings, save changed ones and read again through the same or
 * another route. A reset before each test keeps the saved values from leaking into the next.
 */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import { get, login, post, reset } from '../../testing/calls'

beforeAll(() => login())
beforeEach(reset)

const settings = (type: number, subjectCode = 'VS1001') => get('/poll/manage/subject/config/get', { subjectCode, type })
const lock = async (subjectCode: string) => (await get('/poll/subject/security/config/get', { subjectCode })).lockConfig

it('replaces all online settings, and the meeting tells whether evidence is kept', async () => {
  // miniTheme is taken out so that it is not sent back; the later check then shows that an omitted
  // setting is removed.
  const { relateWjs, miniTheme, ...others } = await settings(1)
  expect(miniTheme).toBe('spring')
  await post('/poll/manage/online/config/modify', {
    ...others,
    subjectCode: 'VS1001',
    twcSwitch: false,
    relateWjs: [relateWjs[1].projectKey],
  })
  const saved = await settings(1)
  // The related entry is saved by its key but read back as the full entry.
  expect(saved).toMatchObject({ twcSwitch: false, relateWjs: [relateWjs[1]], communityName: others.communityName })
  expect(saved.miniTheme).toBeUndefined()
  expect((await get('/poll/manage/subject/total/detail', { subjectCode: 'VS1001' })).twcSwitch).toBe(false)
})

it('a code for the platform keeps its topics', async () => {
  const { type, relateList } = await settings(3)
  // Topics are sent as bare codes, while reading returns them in full. The index in authCode shows
  // that each code stays with its own group of topics.
  const sent = relateList.map(({ topics }: { topics: { code: string }[] }, index: number) => ({
    targetCodes: topics.map(({ code }) => code),
    authCode: `HZ-${index}`,
  }))
  await post('/poll/manage/zf/config/modify', {
    subjectCode: 'VS1001',
    zfRegion: 'hangzhou',
    syncSwitch: false,
    relateList: sent,
  })
  expect(await settings(3)).toEqual({
    type,
    zfRegion: 'hangzhou',
    syncSwitch: false,
    relateList: relateList.map(({ topics }: { topics: unknown }, index: number) => ({ topics, authCode: `HZ-${index}` })),
  })
})

it('a lock hides the results until its time', async () => {
  const isLocked = () => get('/poll/subject/security/lock/status', { subjectCode: 'VS1001', authBusiCode: '100020117' })
  const set = (lockConfig: object) => post('/poll/subject/security/config/set', { subjectCode: 'VS1001', lockConfig })
  expect((await lock('VS1001')).open).toBe(false)
  // The lock holds while the unlock time lies ahead, so 2999 locks. With a time in 2020 the result
  // is unlocked although open is still true.
  await set({ open: true, lockAuthBusiCodes: ['100020117'], unlockTime: '2999-01-01 00:00:00' })
  expect(await isLocked()).toBe(true)
  expect((await lock('VS1001')).groups[0].list[0]).toMatchObject({ authBusiCode: '100020117', locked: true })
  await set({ open: true, lockAuthBusiCodes: ['100020117'], unlockTime: '2020-01-01 00:00:00' })
  expect(await isLocked()).toBe(false)
})
