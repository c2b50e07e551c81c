import type { ChatStreamRecord } from '@/common/api/adviser'

const LINE_FEED = 10

/** Decodes UTF-8 bytes. Characters of four bytes, such as emoji, are left out. */
const decodeUtf8Bytes = (bytes: Uint8Array) => new TextDecoder().decode(bytes).replace(/[\ud800-\udfff]/g, '')

/** Reads the record of a line. A line that can't be parsed gives an empty record. */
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

/** Reads the records of an answer. The answer arrives in chunks that may end within a line, so a line is read once it is complete. */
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
    /** Call at the end of the answer: reads the rest as the last line. */
    end: (): ChatStreamRecord[] => readLines(rest),
  }
}
