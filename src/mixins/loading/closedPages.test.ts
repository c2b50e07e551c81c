// @vitest-environment jsdom
import { afterEach, expect, test, vi } from 'vitest'
import { requestClient } from '@/common/utils/request'
import { getStorage, navigateBack } from '@/runtime'
import { openPage, settle } from '@/runtime/testing/openPage'
import { shownToast } from '@/runtime/toast'
import { useChange } from '../saving/useChange'
import { useFreshData } from './useFreshData'
import { useNewRecords } from '../saving/useNewRecords'
import { useQuietLoad } from './useQuietLoad'
import { useRecord } from './useRecord'

afterEach(() => vi.unstubAllGlobals())

const request = () => requestClient.post('/a')

test.each<[string, () => () => Promise<unknown>, isLetGo: boolean]>([
  ['a record', () => useRecord(request, { immediate: false }).load, true],
  ['a part', () => useFreshData(request, () => undefined).load, true],
  ['an extra', () => useQuietLoad(request, () => undefined), true],
  [
    'the earlier records, loaded for a look-up',
    () => {
      useNewRecords(async () => [await request()], String)
      return async () => undefined
    },
    true,
  ],
  [
    'a record that a page creates as it opens',
    () => useRecord(() => requestClient.post('/a', {}, { outlivesPage: true }), { immediate: false }).load,
    false,
  ],
  [
    'a change',
    () => {
      const { change } = useChange()
      return () => change({ call: request })
    },
    false,
  ],
])('when a page closes, its requests end unless they change something: %s', async (_what, use, isLetGo) => {
  const sent: AbortSignal[] = []
  vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => {
    sent.push(signal!)
    return new Promise((_resolve, reject) => signal!.addEventListener('abort', () => reject(signal!.reason)))
  })
  const begin = await openPage(use)
  void begin()
  await settle()
  const call = sent[sent.length - 1]
  expect(call.aborted).toBe(false)
  await navigateBack()
  await settle()
  expect(call.aborted).toBe(isLetGo)
  expect([shownToast.value, getStorage('request_diagnostic_logs')]).toEqual([undefined, ''])
})
