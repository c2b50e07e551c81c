import { changeRows, readRows } from './localStore'
import { type ProjectPart, projectParts } from './localTables'

/** Stores a project's trees, issues and buttons. Parts that aren't in `parts` stay as they are. */
export const keepForOfflineWork = (assignCode: string, parts: Partial<Record<ProjectPart, unknown[]>>): Promise<void> =>
  changeRows(async (rows) => {
    for (const [type, data] of Object.entries(parts)) {
      if (data) rows.put(projectParts, { assignCode, type: type as ProjectPart, data })
    }
  })

export async function readProjectParts(assignCode: string): Promise<Partial<Record<ProjectPart, unknown[]>>> {
  const parts: Partial<Record<ProjectPart, unknown[]>> = {}
  for (const { type, data } of await readRows(projectParts, { assignCode })) parts[type] = data
  return parts
}
