// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { useIsCovered } from '@/runtime'
import { openPage, settle } from '@/runtime/testing/openPage'
import { useRecordForm } from './useRecordForm'

test('edits of colleagues show in the form, and do not count as edits of this user', async () => {
  const stored = { name: '三期', address: '东门', phones: ['1'] }
  const { form, save } = await openPage(() =>
    useRecordForm({
      blank: () => ({ name: '', address: '', phones: [] as string[] }),
      load: async () => ({ data: structuredClone(stored) }),
      mergeRules: { phones: (phone) => phone },
    }),
  )
  await settle()
  const submit = () => save({ call: async (sent) => void Object.assign(stored, sent), reload: false })

  form.name = '四期'
  form.phones.push('2')
  Object.assign(stored, { address: '西门', phones: ['1', '3'] })
  expect(await submit()).toBe(true)
  expect(stored).toEqual({ name: '四期', address: '西门', phones: ['1', '3', '2'] })
  expect(form).toEqual(stored)

  stored.address = '北门'
  expect(await submit()).toBe(true)
  expect(stored.address).toBe('北门')
})

test('a server that returns the old record for a moment after a save gets no old values back with the next save', async () => {
  const stored = { name: '三期', address: '东门', phone: '1' }
  let old = { ...stored }
  const { form, save } = await openPage(() =>
    useRecordForm({ blank: () => ({ name: '', address: '', phone: '' }), load: async () => ({ data: { ...old } }) }),
  )
  await settle()
  const submit = () => save({ call: async (sent) => void Object.assign(stored, sent) })
  form.name = '四期'
  await submit()
  form.address = '西门'
  expect(await submit()).toBe(true)
  expect(stored).toEqual({ name: '四期', address: '西门', phone: '1' })

  // A colleague's edit counts at once, even in a record that lacks the second save.
  old = { ...stored, address: '东门', phone: '2' }
  form.name = '五期'
  await submit()
  expect(stored).toEqual({ name: '五期', address: '西门', phone: '2' })
})

test.each([
  ['on a quick line', 50, '1'],
  ['on a slow line', 3000, '1'],
  ['though a colleague edits the record at the same time', 50, '2'],
])('after a save the form keeps what was saved, if the server still returns the old record for a moment: %s', async (_how, ms, phone) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], shouldAdvanceTime: true })
  const versions = [{ from: 0, record: { name: '三期', phone: '1' } }]
  const covered: boolean[] = []
  const { form, save } = await openPage(() => {
    const isCovered = useIsCovered()
    return useRecordForm({
      blank: () => ({ name: '', phone: '' }),
      async load() {
        const { record } = versions.filter(({ from }) => from <= Date.now()).slice(-1)[0]
        await new Promise((resolve) => setTimeout(resolve, ms))
        covered.push(isCovered.value)
        return { data: { ...record } }
      },
    })
  })
  await vi.advanceTimersByTimeAsync(ms)
  form.name = '四期'
  async function call(sent: typeof form) {
    versions.push({ from: Date.now(), record: { name: '三期', phone } }, { from: Date.now() + 1000, record: { ...sent, phone: '2' } })
  }
  void save({ call })
  await vi.advanceTimersByTimeAsync(1000)
  expect(form.name).toBe('四期')
  await vi.advanceTimersByTimeAsync(15_000)
  vi.useRealTimers()
  expect(form).toEqual({ name: '四期', phone: '2' })
  // The page is free during the last load: by then the user may have gone on.
  expect(covered).toEqual([true, true, true, false])
})

test('after a save the other data of the record shows at once, although a removed blank card comes back', async () => {
  const shown: string[] = []
  const stored = { place: '', cards: [] as { title: string }[] }
  const { form, save } = await openPage(() =>
    useRecordForm({
      blank: () => ({ place: '', cards: [{ title: '' }] }),
      load: async () => ({
        data: { ...stored, cards: stored.cards.length ? stored.cards : [{ title: '' }] },
        show: () => shown.push(stored.place),
      }),
    }),
  )
  await settle()
  form.place = '东门'
  form.cards = []
  await save({ call: async (sent) => void Object.assign(stored, sent) })
  await settle()
  expect(shown).toEqual(['', '东门'])
})

test('a blank card that was removed beside a filled one stays removed, if the server still returns the old record for a moment', async () => {
  const old = { cards: [{ title: '停车' }, { title: '' }] }
  const { form, save } = await openPage(() =>
    useRecordForm({ blank: () => ({ cards: [{ title: '' }] }), load: async () => ({ data: structuredClone(old) }) }),
  )
  await settle()
  form.cards.pop()
  await save({ call: async () => undefined })
  await settle()
  expect(form.cards).toEqual([{ title: '停车' }])
})

test('the load a moment after a save is ignored if the page has loaded again meanwhile', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], shouldAdvanceTime: true })
  const [old, saved, latest] = [
    { name: '三期', phone: '1' },
    { name: '四期', phone: '1' },
    { name: '四期', phone: '2' },
  ]
  const replies: [record: typeof old, after: number][] = [
    [old, 0],
    [old, 0],
    [old, 0],
    [saved, 5000],
    [latest, 0],
  ]
  const { form, save, load } = await openPage(() =>
    useRecordForm({
      blank: () => ({ name: '', phone: '' }),
      async load() {
        const [record, after] = replies.shift()!
        await new Promise((resolve) => setTimeout(resolve, after))
        return { data: { ...record } }
      },
    }),
  )
  await vi.advanceTimersByTimeAsync(0)
  form.name = '四期'
  void save({ call: async () => undefined })
  await vi.advanceTimersByTimeAsync(2000)
  expect(replies).toHaveLength(1)
  void load()
  await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  expect(form).toEqual(latest)
})

test('after a reset the form shows the text as it was last loaded or saved', async () => {
  const stored = { text: '一' }
  const { form, load, save, reset } = await openPage(() =>
    useRecordForm({ blank: () => ({ text: '' }), load: async () => ({ data: { ...stored } }), mergeRules: { text: 'lines' } }),
  )
  await settle()
  form.text = '一\n我的'
  stored.text = '一\n同事的'
  await load()
  expect(form.text).toBe('一\n我的')
  reset()
  expect(form.text).toBe('一\n同事的')

  form.text = '二'
  await save({ call: async (sent) => void Object.assign(stored, sent), reload: false })
  form.text = '三'
  reset()
  expect(form.text).toBe('二')
})

test('a form has changes until they are saved or changed back; a lost response leaves them open', async () => {
  const leaders = [{ code: '1', name: '甲' }]
  const stored = { name: '三期', phones: ['1', '2'], leaders, isOpen: null as boolean | null, limit: 3 as number | string }
  const { form, save, load, isChanged } = await openPage(() =>
    useRecordForm({
      blank: () => ({ ...stored, name: '', phones: [] as string[] }),
      load: async () => ({ data: structuredClone(stored) }),
      mergeRules: { phones: (phone) => phone },
    }),
  )
  await settle()
  expect(isChanged()).toBe(false)

  form.phones = ['2']
  expect(isChanged()).toBe(true)
  Object.assign(form, { phones: ['2', '1'], leaders: [{ name: '甲', code: '1' }], isOpen: false, limit: '3' })
  expect(isChanged()).toBe(false)

  form.name = '四期'
  const lost = { call: () => Promise.reject({ errMsg: 'request:fail' }), reload: false } as const
  await save(lost)
  expect(isChanged()).toBe(true)
  form.name = '三期'
  expect(isChanged()).toBe(true)
  stored.name = '四期'
  await load()
  expect([form.name, isChanged()]).toEqual(['三期', true])
  await save({ call: async (sent) => void Object.assign(stored, sent), reload: false })
  expect(isChanged()).toBe(false)
})
