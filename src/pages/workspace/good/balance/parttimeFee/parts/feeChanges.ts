/** Payments and refunds without a response so far, including those of pages that have closed. */
const underWay = new Set<Promise<unknown>>()

export function noteFeeChange<Answer>(call: Promise<Answer>): Promise<Answer> {
  const end = () => void underWay.delete(call)
  underWay.add(call)
  call.then(end, end)
  return call
}

export const feeAnswers = () => Promise.all([...underWay].map((call) => call.catch(() => undefined)))
