// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openPage } from './testing/openPage'
import { getStorage, handBack, handOver, keepHandedOver, navigateBack, onShow, redirectTo, refreshTopPage, setStorage, useWayBack } from '.'
import { dropLastRun } from './storage'

const person = handOver<string>('person')
const signature = handBack<string>('signature')

/** Opens a page that answers with this text, and goes back. */
async function sign(text: string) {
  await openPage(() => undefined)
  signature.put(text)
  await navigateBack()
}

test('a record stays until its page closes', async () => {
  person.put('陈慕华')
  expect(await openPage(() => person.take())).toBe('陈慕华')
  expect(getStorage('person')).toBe('陈慕华')
  await navigateBack()
  expect(getStorage('person')).toBe('')
})

test('a record that its page has changed is removed with the page, too', async () => {
  person.put('陈慕华')
  await openPage(() => person.take())
  person.update('李秀英')
  expect(person.read()).toBe('李秀英')
  await navigateBack()
  expect(person.read()).toBeUndefined()
})

test('a page that is replaced by the next page leaves the next page its record', async () => {
  person.put('陈慕华')
  await openPage(() => person.take())
  person.put('李秀英')
  await redirectTo('/pages/user/settings/settings')
  expect(getStorage('person')).toBe('李秀英')
})

test('an answer reaches only the page that has asked', async () => {
  const heard: string[] = []
  await openPage(() => signature.onAnswer((text) => heard.push(`asker ${text}`)))
  signature.ask()
  await openPage(() => signature.onAnswer((text) => heard.push(`other ${text}`)))
  await sign('甲')
  expect(heard).toEqual([])
  await navigateBack()
  expect(heard).toEqual(['asker 甲'])
  expect(getStorage('signature')).toBe('')
})

test('a late answer reaches the page that has asked', async () => {
  const heard: string[] = []
  await openPage(() => signature.onAnswer((text) => heard.push(text)))
  signature.ask()
  await openPage(() => undefined)
  await navigateBack()
  signature.put('甲')
  refreshTopPage()
  expect(heard).toEqual(['甲'])
})

test('the answer to an earlier question does not count for the next question', async () => {
  const heard: string[] = []
  await openPage(() => signature.onAnswer((text) => heard.push(text)))
  setStorage('signature', 'old')
  signature.ask()
  await openPage(() => undefined)
  await navigateBack()
  expect(heard).toEqual([])
})

test('no answer survives a restart of the app', () => {
  person.put('陈慕华')
  signature.put('甲')
  dropLastRun()
  expect([getStorage('person'), getStorage('signature')]).toEqual(['陈慕华', ''])
})

test('a record that another window hands over does not replace the record of this window', async () => {
  person.put('陈慕华')
  localStorage.setItem('corvane:person', '"李秀英"')
  expect(person.read()).toBe('陈慕华')
  person.put()
  localStorage.setItem('corvane:person', '"李秀英"')
  expect(person.read()).toBeUndefined()
})

/** Opens a page as a notification does. `isStillHere`: the same user is still logged in when the page closes. */
async function openAside(setup: () => unknown, isStillHere = true) {
  keepHandedOver(() => isStillHere)
  await openPage(setup)
}

test('pages that open by themselves leave the pages below their records', async () => {
  const seen: unknown[] = []
  person.put('陈慕华')
  await openPage(() => {
    person.take()
    onShow(() => seen.push(person.read()))
  })
  for (const other of ['李秀英', '赵梓萱']) {
    await openAside(() => undefined)
    await redirectTo('/pages/user/settings/settings')
    person.put(other)
    await openPage(() => person.take())
  }
  await navigateBack(2)
  await navigateBack(2)
  expect(seen).toEqual(['陈慕华', '陈慕华'])

  const closeAll = (await openPage(useWayBack))(1)
  for (const other of ['李秀英', '赵梓萱']) {
    await openAside(() => undefined)
    person.put(other)
  }
  await closeAll()
  expect(seen).toEqual(['陈慕华', '陈慕华', '陈慕华'])
  await navigateBack()
  expect(person.read()).toBeUndefined()
})

test('a late change reaches its record, though another record has taken its place', async () => {
  person.put('陈慕华')
  await openPage(() => undefined)
  await openAside(() => undefined)
  person.put('李秀英')
  person.amend((name) => (name === '陈慕华' ? '陈慕华，已填写' : name))
  expect(person.read()).toBe('李秀英')
  await navigateBack()
  expect(person.read()).toBe('陈慕华，已填写')
})

test.each([
  ['an answer that has arrived meanwhile stays', false, ['甲']],
  ['if a page above has asked, too, the page below gets only its own answer', true, ['丙']],
])('%s', async (_name, asksAbove, expected) => {
  const heard: string[] = []
  await openPage(() => signature.onAnswer((text) => heard.push(text)))
  signature.ask()
  await openPage(() => undefined)
  await openAside(() => undefined)
  if (asksAbove) signature.ask()
  signature.put('甲')
  await navigateBack()
  if (asksAbove) signature.put('丙')
  await navigateBack()
  expect(heard).toEqual(expected)
})

test('a user who has logged in since gets none of the kept records', async () => {
  person.put('陈慕华')
  await openPage(() => undefined)
  await openAside(() => undefined, false)
  person.put('李秀英')
  await navigateBack()
  expect(person.read()).toBe('李秀英')
})
