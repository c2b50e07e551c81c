import type { $db } from '@/device/database'
import { filesOfEarlierRuns, keptFilesIn, removeKeptFiles, scheme as keptScheme } from '@/device/keptFiles'
import { notNamedInStorage } from '@/runtime'
import { findings, houseResults, liftTrees, sentRecords } from './localTables'

const aDay = 24 * 60 * 60 * 1000
/** Part of the JSON text of every record with a `SendingNote`. */
const sendingMark = '"sending":{'

/** Removes data left by earlier runs: photos that no record names any more, and codes of sent records that no upload needs. */
export async function removeLeftovers(database: NonNullable<typeof $db>): Promise<void> {
  const [files, sent] = [await filesOfEarlierRuns(), await database.selectTableData(sentRecords.name)]
  if (!files.length && !sent.length) return
  const named = new Set<string>()
  let uploadsOpen = false
  for (const { name, json } of [liftTrees, houseResults, findings]) {
    for (const text of await database.selectTextsWith(name, json, [keptScheme, sendingMark])) {
      keptFilesIn(text).forEach((file) => named.add(file))
      uploadsOpen ||= text.includes(sendingMark)
    }
  }
  await removeKeptFiles(notNamedInStorage(files.filter((file) => !named.has(file))))
  const old = sent.filter(({ data }) => Number(data) < Date.now() - aDay).map(({ code }) => code!)
  if (!uploadsOpen && old.length) await database.deleteTableData(sentRecords.name, { code: old })
}
