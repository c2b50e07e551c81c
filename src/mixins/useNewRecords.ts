/**
 * Where the answer to a submit got lost, this tells whether it has arrived: gives the records that have come since the page
 * opened. In doubt there are none: what stands there twice does less harm than what is lost.
 */
export function useNewRecords<Entry>(ask: () => Promise<Entry[]>, codeOf: (entry: Entry) => string): () => Promise<Entry[]> {
  const atFirst = ask().then((records) => records.map(codeOf), () => undefined)
  return async () => {
    const before = await atFirst
    return before ? (await ask()).filter((record) => !before.includes(codeOf(record))) : []
  }
}
