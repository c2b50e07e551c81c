// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { agrees, useLookUp } from './useLookUp'

interface Visit {
  code: string
  remark: string
}

test('a record that came of the first try is not taken for what was added since, though the list does not tell it', async () => {
  const visits: Visit[] = [{ code: 'V1', remark: '出租' }]
  const lookUp = useLookUp<Visit, { remark: string; returnsAt?: string }>(
    async () => [...visits],
    ({ code }) => code,
  )
  const first = { remark: '出租' }
  const second = { ...first, returnsAt: '10:00' }
  expect(await lookUp(first)).toBeUndefined()
  visits.push({ code: 'V2', remark: '出租' })
  expect(await lookUp(first)).toMatchObject({ code: 'V2' })
  expect(await lookUp(second)).toBeUndefined()
  visits.push({ code: 'V3', remark: '出租' })
  expect(await lookUp(second)).toMatchObject({ code: 'V3' })
  expect(await lookUp(first)).toMatchObject({ code: 'V2' })
})

test('a record into which the correction was put is the one that was corrected', async () => {
  const visits: Visit[] = []
  const lookUp = useLookUp<Visit, { remark: string }>(
    async () => [...visits],
    ({ code }) => code,
  )
  await lookUp({ remark: '出租' })
  visits.push({ code: 'V1', remark: '出租' })
  await lookUp({ remark: '出租' })
  visits[0] = { code: 'V1', remark: '自住' }
  expect(await lookUp({ remark: '自住' })).toMatchObject({ code: 'V1' })
})

test.each([
  [{ images: null, rooms: 3 }, true],
  [{ images: ['/1.png'], rooms: 3 }, false],
  [{ images: [], rooms: 4 }, false],
  [{ rooms: '3' }, true],
])('a record %o is compared in what it tells', (record, isSame) => {
  expect(agrees(record, { images: [], rooms: 3 })).toBe(isSame)
})
