import { $db } from '@/device/database'

/** Reads rows that are stored on this phone. Devices without a database have none. */
export const readHere = <Row>(reading: Promise<Row[]>): Promise<Row[]> =>
  reading.catch((failure) => {
    if ($db) throw failure
    return []
  })
