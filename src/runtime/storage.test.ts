// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from 'vitest'
import { clearStorage, getStorage, lastingStorage, notNamedInStorage, removeStorage, setStorage } from './storage'

beforeEach(() => localStorage.clear())

test.each([['false'], [false], [0], [''], [{ rows: [1] }], [null]])('%j comes back as it went in', (value) => {
  setStorage('key', value)
  expect(getStorage('key')).toEqual(value)
})

test('a missing, removed or spoilt value reads as an empty text', () => {
  setStorage('key', 1)
  removeStorage('key')
  localStorage.setItem('corvane:spoilt', '{')
  expect([getStorage('key'), getStorage('spoilt')]).toEqual(['', ''])
})

test('clearing spares the values that belong to the device', () => {
  setStorage('token', 't')
  lastingStorage.set('deviceId', 'd')
  clearStorage()
  expect([getStorage('token'), lastingStorage.get('deviceId')]).toEqual(['', 'd'])
})

test('a value that no longer fits stays in memory', () => {
  setStorage('photos', 'old')
  const full = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  setStorage('photos', 'new')
  full.mockRestore()
  expect([getStorage('photos'), notNamedInStorage(['old', 'new'])]).toEqual(['new', ['old']])
  clearStorage()
  expect(getStorage('photos')).toBe('')
})
