// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openPage } from './testing/openPage'
import { getStorage, handBack, handOver, keepHandedOver, navigateBack, onShow, redirectTo, refreshTopPage, setStorage } from '.'
import { dropLastRun } from './storage'

const person = handOver<string>('person')
const signature = handBack<string>('signature')

/** The page that answers. */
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

test('what a page has made of its record goes with it too', async () => {
  person.put('陈慕华')
  await openPage(() => person.take())
  person.update('李秀英')
  expect(person.read()).toBe('李秀英')
  await navigateBack()
  expect(person.read()).toBeUndefined()
})

test('a page that gives way to the next one leaves it its record', async () => {
  person.put('陈慕华')
  await openPage(() => person.take())
  person.put('李秀英')
  await redirectTo('/pages/user/settings/settings')
  expect(getStorage('person')).toBe('李秀英')
})

test('an answer reaches the page that has asked, and no other one', async () => {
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

test('an answer that comes late finds the page that has asked', async () => {
  const heard: string[] = []
  await openPage(() => signature.onAnswer((text) => heard.push(text)))
  signature.ask()
  await openPage(() => undefined)
  await navigateBack()
  signature.put('甲')
  refreshTopPage()
  expect(heard).toEqual(['甲'])
})

test('an answer to an earlier question is no answer to the next one', async () => {
  const heard: string[] = []
  await openPage(() => signature.onAnswer((text) => heard.push(text)))
  setStorage('signature', 'old')
  signature.ask()
  await openPage(() => undefined)
  await navigateBack()
  expect(heard).toEqual([])
})

test('no answer outlives the run of the app', () => {
  person.put('陈慕华')
  signature.put('甲')
  dropLastRun()
  expect([getStorage('person'), getStorage('signature')]).toEqual(['陈慕华', ''])
})

test('another window that hands on a record changes nothing of what this one has put there', async () => {
  person.put('陈慕华')
  localStorage.setItem('corvane:person', '"李秀英"')
  expect(person.read()).toBe('陈慕华')
  person.put()
  localStorage.setItem('corvane:person', '"李秀英"')
  expect(person.read()).toBeUndefined()
})

/** A page that comes by itself; another one may take its place. */
async function openAside(setup: () => unknown, isStillHere = true) {
  keepHandedOver(() => isStillHere)
  await openPage(setup)
}

test('pages that come by themselves leave those below what these have handed on', async () => {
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

  for (const other of ['李秀英', '赵梓萱']) {
    await openAside(() => undefined)
    person.put(other)
  }
  await navigateBack(2)
  expect(seen).toEqual(['陈慕华', '陈慕华', '陈慕华'])
  await navigateBack()
  expect(person.read()).toBeUndefined()
})

test('what has come of a record in the meantime holds, though another one lies in its place by then', async () => {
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
  ['an answer that has come meanwhile stays', false, ['甲']],
  ['where somebody else has asked above, the page below still hears its own answer only', true, ['丙']],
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

test('whoever has logged in since finds nothing of it', async () => {
  person.put('陈慕华')
  await openPage(() => undefined)
  await openAside(() => undefined, false)
  person.put('李秀英')
  await navigateBack()
  expect(person.read()).toBe('李秀英')
})
