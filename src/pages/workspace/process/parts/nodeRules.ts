import type { NodeFileInfo, ProjectStages, StageNode, StageNodeChange, StageNodeFile, StageSection } from '@/common/api/processes'
import type { UploadedFile } from '@/common/upload/oss/oss'
import { fileIcon } from '@/common/utils/fileKinds'

export const nodeStates = [
  { status: 1, text: '未开始', color: '#888', ground: '#f7f8fa' },
  { status: 2, text: '进行中', color: 'rgb(255, 124, 16)', ground: '#f8ebd3' },
  { status: 3, text: '已完成', color: '#00e800', ground: '#b7fdbe' },
]
const unknownState = { text: '未知', color: 'var(--bad)', ground: '#b7fdbe' }
export const stateOf = (status: number) => nodeStates.find((state) => state.status === status) ?? unknownState

const below = <Part>(parts: { childNodes?: Part[] | null }[]): Part[] =>
  ([] as Part[]).concat(...parts.map(({ childNodes }) => childNodes ?? []))
export const sectionsOf = (tree?: ProjectStages | null): StageSection[] => below(tree?.childNodes ?? [])
export const nodesOf = (tree?: ProjectStages | null): StageNode[] => below(sectionsOf(tree))

const timeOf = (date?: string | null) => (date ? `${date} 00:00:00` : '')

/** Returns a whole node for the server, which doesn't take single fields. */
export const changeOf = (projectCode: string, node: StageNode): StageNodeChange => ({
  projectCode,
  stageCode: node.code,
  status: node.status,
  startTime: timeOf(node.startDate),
  endTime: timeOf(node.finishDate),
  remark: node.remark ?? '',
  describe: node.nodeDescribe ?? '',
})

/** Returns a file with the fields that the app's file lists expect. Photos have no icon (`glyph`). */
const shownFile = (file: StageNodeFile) => ({ ...file, url: file.fileUrl, name: file.title, glyph: fileIcon(file.extension ?? '') })
export type ShownFile = ReturnType<typeof shownFile>

export function partFiles({ files }: StageNode) {
  const shown = (files ?? []).map(shownFile)
  return { photos: shown.filter(({ glyph }) => !glyph), documents: shown.filter(({ glyph }) => glyph) }
}

/** Returns the uploaded files that the node doesn't have yet. `sizes`: sizes of the chosen files, in the same order. */
export function newFileInfos({ files }: StageNode, uploaded: UploadedFile[], sizes: (number | undefined)[]): NodeFileInfo[] {
  const known = new Set(files?.map(({ fileUrl }) => fileUrl))
  const infos: NodeFileInfo[] = []
  uploaded.forEach(({ url, originName, filename }, index) => {
    if (!url || known.has(url)) return
    known.add(url)
    infos.push({ fileName: originName || filename, size: sizes[index] ?? 0, url })
  })
  return infos
}
