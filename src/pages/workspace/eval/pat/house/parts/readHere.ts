import { $db } from '@/device/database'

/** What is kept on this phone; where nothing can be, there is nothing. */
export const readHere = <Row>(reading: Promise<Row[]>): Promise<Row[]> =>
  reading.catch((failure) => {
    if ($db) throw failure
    return []
  })
