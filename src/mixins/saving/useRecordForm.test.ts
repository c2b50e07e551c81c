// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { openPage, settle } from '@/runtime/testing/openPage'
import { useRecordForm } from './useRecordForm'

test('what colleagues have changed shows in the form, and is no change of this user', async () => {
  const stored = { name: '三期', address: '东门', phones: ['1'] }
  const { form, save } = await openPage(() =>
    useRecordForm({
      blank: () => ({ name: '', address: '', phones: [] as string[] }),
      load: async () => ({ data: structuredClone(stored) }),
      lists: { phones: (phone) => phone },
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
