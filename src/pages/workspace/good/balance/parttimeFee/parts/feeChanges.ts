/** Running requests for payments and refunds, including the requests of pages that have closed. */
const underWay = new Set<Promise<unknown>>()

export function noteFeeChange<Answer>(call: Promise<Answer>): Promise<Answer> {
  const end = () => void underWay.delete(call)
  underWay.add(call)
  call.then(end, end)
  return call
}

export const feeAnswers = () => Promise.all([...underWay].map((call) => call.catch(() => undefined)))
