// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openPage } from './testing/openPage'
import { getStorage, handBack, handOver, navigateBack, redirectTo, refreshTopPage, setStorage } from '.'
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
