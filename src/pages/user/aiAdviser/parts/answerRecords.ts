import type { ChatStreamRecord } from '@/common/api/adviser'

const LINE_FEED = 10

/** Characters of four bytes, such as emoji, are left out. */
const decodeUtf8Bytes = (bytes: Uint8Array) => new TextDecoder().decode(bytes).replace(/[\ud800-\udfff]/g, '')

/** One that can't be read says nothing. */
function readLine(line: string): ChatStreamRecord {
  try {
    return Object(JSON.parse(line.replace(/^data:\s*/, '')))
  } catch {
    console.warn('字符串无法解析为JSON：', line)
    return {}
  }
}

const readLines = (bytes: Uint8Array) =>
  decodeUtf8Bytes(bytes)
    .split('\n')
    .filter((line) => line.trim())
    .map(readLine)

/** An answer comes in lines, one record each, and is cut anywhere on its way: a line is read once it is whole. */
export function createRecordReader() {
  let rest = new Uint8Array()
  return {
    take(chunk: Uint8Array): ChatStreamRecord[] {
      const bytes = new Uint8Array(rest.length + chunk.length)
      bytes.set(rest)
      bytes.set(chunk, rest.length)
      const end = bytes.lastIndexOf(LINE_FEED) + 1
      rest = bytes.slice(end)
      return readLines(bytes.subarray(0, end))
    },
    /** Nothing more comes: what is left is a line too. */
    end: (): ChatStreamRecord[] => readLines(rest),
  }
}
