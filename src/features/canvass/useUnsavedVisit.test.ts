// @vitest-environment jsdom
import { reactive } from 'vue'
import { expect, test, vi } from 'vitest'
import { navigateBack, pageStack, useWayBack } from '@/runtime'
import { takeBackPress } from '@/runtime/lifecycle'
import { topPage } from '@/runtime/stack'
import { openPage, settle } from '@/runtime/testing/openPage'
import { handInAtTheDoor } from './handInAtTheDoor'
import { useUnsavedVisit } from './useUnsavedVisit'

vi.mock('@/runtime', async (load) => ({ ...(await load<object>()), ask: vi.fn(async () => 'closed') }))

const handIn = handInAtTheDoor({ key: 'lost', list: async () => ({ data: [] }), listVisits: async () => ({ data: [] }), underWay: '' })
const accept = (code: string, joinCode?: string) =>
  handIn({ content: { signImage: '' } }, { code, held: [], call: async () => ({ data: { joinCode } }) })

/** Opens the visit form of the house E1, and above it a ballot and its confirmation. */
async function fillInBallot(entered: { remark?: string; joinCode?: string }) {
  const form = reactive({ visitResult: 101, joinCode: 'K1', basisFlag: true, remark: '' })
  const { isUnsaved, trackSave } = await openPage(() => useUnsavedVisit(form, { household: () => 'E1', isEntered: () => !!form.remark }))
  const depth = pageStack().length
  Object.assign(form, entered)
  await openPage(() => undefined)
  const close = (await openPage(useWayBack))(3)
  return { form, isUnsaved, trackSave, close, pagesLeft: () => pageStack().length - depth }
}

const untouched = { visitResult: 101, basisFlag: true }
const voted = { visitResult: 100, basisFlag: false }

test.each([
  ['nothing was entered', {}, 'E1', 'K2', -1, { ...untouched, joinCode: 'K1' }],
  ['a remark was entered', { remark: '出租' }, 'E1', 'K2', 0, { ...voted, joinCode: 'K2', remark: '出租' }],
  ['a code was typed, and the ballot has none', { joinCode: 'K7' }, 'E1', undefined, 0, { ...voted, joinCode: 'K7' }],
  ['the ballot was of another house', { remark: '出租' }, 'E2', 'K2', -1, { ...untouched, joinCode: 'K1' }],
])('the way back from an accepted ballot, where %s', async (_case, entered, house, joinCode, left, held) => {
  const { form, isUnsaved, close, pagesLeft } = await fillInBallot(entered)
  await accept(house, joinCode)
  await close()
  expect(pagesLeft()).toBe(left)
  expect(form).toMatchObject(held)
  expect(isUnsaved.value).toBe(left === 0)
})

test('entries made while the ballot is still being sent stay, too', async () => {
  const { form, close, pagesLeft } = await fillInBallot({})
  await navigateBack(2)
  form.remark = '出租'
  await accept('E1', 'K2')
  await close()
  expect(pagesLeft()).toBe(0)
  expect(form.joinCode).toBe('K2')
})

const hanging = new Promise<boolean>(() => undefined)

test.each([
  ['asks before any save', [], true],
  ['asks after a refused save', [false], true],
  ['asks nothing during a save', [hanging], undefined],
  ['asks nothing after a save, also if the user has tapped twice', [true, false], undefined],
])('the way back from a form with an unsaved visit %s', async (_case, saves, asks) => {
  const { trackSave, close } = await fillInBallot({ remark: '出租' })
  expect(takeBackPress(topPage()!)).toBeUndefined()
  await accept('E1', 'K2')
  await close()
  for (const saved of saves) void trackSave(async () => saved)
  await settle()
  expect(takeBackPress(topPage()!)).toBe(asks)
})
