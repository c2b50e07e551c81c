// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { settle } from '@/runtime/testing/openPage'
import { type Attempt, cannotTell } from './attempts'
import { agrees, useLookUp } from './useLookUp'

interface Visit {
  code: string
  remark: string
}

/** One that went out after the list was seen. */
const attempt = <Sent>(sent: Sent, ...earlier: Attempt<Sent>[]): [Sent, Attempt<Sent>] => [
  sent,
  { typed: sent, sent, isInDoubt: true, earlier, since: Infinity },
]

test('a record that came of the first try is not taken for what was added since, though the list does not tell it', async () => {
  const visits: Visit[] = [{ code: 'V1', remark: '出租' }]
  const lookUp = useLookUp<Visit, { remark: string; returnsAt?: string }>(
    async () => [...visits],
    ({ code }) => code,
  )
  const first = attempt<{ remark: string; returnsAt?: string }>({ remark: '出租' })
  const second = attempt({ ...first[0], returnsAt: '10:00' }, first[1])
  await settle()
  expect(await lookUp(...first)).toBeUndefined()
  visits.push({ code: 'V2', remark: '出租' })
  expect(await lookUp(...first)).toMatchObject({ code: 'V2' })
  expect(await lookUp(...second)).toBeUndefined()
  visits.push({ code: 'V3', remark: '出租' })
  expect(await lookUp(...second)).toMatchObject({ code: 'V3' })
  expect(await lookUp(...first)).toMatchObject({ code: 'V2' })
})

test('a record into which the correction was put is the one that was corrected', async () => {
  const visits: Visit[] = []
  const lookUp = useLookUp<Visit, { remark: string }>(
    async () => [...visits],
    ({ code }) => code,
  )
  const first = attempt({ remark: '出租' })
  await settle()
  visits.push({ code: 'V1', remark: '出租' })
  await lookUp(...first)
  visits[0] = { code: 'V1', remark: '自住' }
  expect(await lookUp(...attempt({ remark: '自住' }, first[1]))).toMatchObject({ code: 'V1' })
})

test('nobody can tell where somebody may have written into what came of it, nor where the first look came after it', async () => {
  const visits: Visit[] = []
  const list = async () => [...visits]
  const lookUp = useLookUp<Visit, { remark: string }>(list, ({ code }) => code)
  const sent = attempt({ remark: '出租' })
  await settle()
  expect(await lookUp(...sent)).toBeUndefined()
  visits.push({ code: 'V1', remark: '出租，同事已联系' })
  await expect(lookUp(...sent)).rejects.toBe(cannotTell)

  const late = useLookUp<Visit, { remark: string }>(list, ({ code }) => code)
  await settle()
  await expect(late(sent[0], { ...sent[1], since: 1 })).rejects.toBe(cannotTell)
})

test.each([
  [{ images: null, rooms: 3 }, true],
  [{ images: ['/1.png'], rooms: 3 }, false],
  [{ images: [], rooms: 4 }, false],
  [{ rooms: '3' }, true],
])('a record %o is compared in what it tells', (record, isSame) => {
  expect(agrees(record, { images: [], rooms: 3 })).toBe(isSame)
})
