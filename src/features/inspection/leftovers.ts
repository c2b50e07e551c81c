import type { $db } from '@/device/database'
import { filesOfEarlierRuns, keptFilesIn, removeKeptFiles } from '@/device/keptFiles'
import { notNamedInStorage } from '@/runtime'
import { findings, houseResults, liftTrees, sentRecords } from './localTables'

const aDay = 24 * 60 * 60 * 1000

/** Removes data left by earlier runs: photos that no record names any more, and codes of sent records that no upload needs. */
export async function removeLeftovers(database: NonNullable<typeof $db>): Promise<void> {
  const [files, sent] = [await filesOfEarlierRuns(), await database.selectTableData(sentRecords.name)]
  if (!files.length && !sent.length) return
  const named = new Set<string>()
  let uploadsOpen = false
  for (const { name, json } of [liftTrees, houseResults, findings]) {
    for (const { [json]: text } of await database.selectTableData(name)) {
      keptFilesIn(text!).forEach((file) => named.add(file))
      uploadsOpen ||= text!.includes('"sending":{')
    }
  }
  await removeKeptFiles(notNamedInStorage(files.filter((file) => !named.has(file))))
  const old = sent.filter(({ data }) => Number(data) < Date.now() - aDay).map(({ code }) => code!)
  if (!uploadsOpen && old.length) await database.deleteTableData(sentRecords.name, { code: old })
}
