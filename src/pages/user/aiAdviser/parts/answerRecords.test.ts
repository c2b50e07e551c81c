/*
 * Cuts one streamed answer into pieces of every size, from a single byte up to the whole, so that
 * cuts fall within lines and within multi-byte characters, and expects the same text each time.
 */
import { expect, test, vi } from 'vitest'
import { createRecordReader } from './answerRecords'

const lines = [
  'data: {"id":"a","content":"三分之二，"}',
  '',
  'data:{"id":"a","content":"即 2/3 😊"}',
  '{"id":"a","content":"没有前缀"}',
  '  ',
  '{"id":"a","cont',
  'data: {"id":"a","content":"。","is_end":true}',
].join('\n')
/**
 * The emoji is dropped but the space before it stays, and the broken line adds no text.
 */
const content = '三分之二，即 2/3 没有前缀。'

function read(bytes: Uint8Array, size: number) {
  const reader = createRecordReader()
  const records = []
  for (let start = 0; start < bytes.length; start += size) records.push(...reader.take(bytes.subarray(start, start + size)))
  // `end()` yields the last line, which has no line feed.
  return [...records, ...reader.end()]
}

test('an answer is read correctly wherever it is cut, even without a line feed at its end', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined)
  const bytes = new TextEncoder().encode(lines)
  for (let size = 1; size <= bytes.length; size++) {
    warn.mockClear()
    const records = read(bytes, size)
    expect(records.map((record) => record.content ?? '').join(''), `pieces of ${size}`).toBe(content)
    expect(records.filter(({ is_end }) => is_end)).toHaveLength(1)
    expect(warn.mock.calls, 'one line is broken').toHaveLength(1)
  }
})
