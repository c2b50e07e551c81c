/*
 * Adds photos and documents to nodes and deletes them. Files are chosen first, then uploaded to
 * storage, and only then linked to the node through `changeTree`, so a failed upload leaves the
 * node as it was. The node is passed along through all these steps; only photos that arrive from
 * the camera page later rely on the shared `currentItem`.
 */
import { type NodeFileInfo, relateNodeFiles, releaseProjectFile, type StageNode } from '@/common/api/processes'
import { withCameraPermission } from '@/common/permission/permissionServices'
import { onCameraPhotos } from '@/common/photos/cameraSession'
import type { PickedImage } from '@/common/photos/pickPhotos'
import { photosFrom } from '@/common/photos/takePhoto'
import { chooseDocuments, uploadDocuments } from '@/common/upload/documents'
import { monthFolder } from '@/common/upload/oss/oss'
import { sayFailure } from '@/common/utils/requestFailures'
import type { PickedFile } from '@/device/files'
import { needNetwork } from '@/mixins/saving/attempts'
import { chooseAction, useBusy } from '@/runtime'
import { newFileInfos, nodesOf, type ShownFile } from './nodeRules'
import type { Process } from './useProcess'

/**
 * Limit for one round, handed alike to the camera, the album and the choice of documents.
 */
const atOnce = 9
const endings = ['docx', 'doc', 'txt', 'xlsx', 'xls', 'pptx', 'ppt', 'pdf']
/**
 * The keys also name the last part of the upload folder, such as `process/P1/images` for a project
 * P1.
 */
const failures = { images: '图片上传失败', files: '文件上传失败，请重试' }

/**
 * Returns the functions that add photos and documents to nodes, and delete them. Files go to the node for which they were chosen, even
 * if the user taps another node meanwhile.
 */
export function useNodeFiles({ projectCode, communityId, treeNow, changeTree }: Process) {
  const cover = useBusy()
  /** Node to which the user last wanted to add files. Photos that the camera page has left in the store go to this node. */
  let currentItem: StageNode | undefined

  // Uploads the files and describes them for the node. The sizes come from `files` by position,
  // which fits because the upload is all or nothing.
  async function upload(node: StageNode, files: (PickedImage | PickedFile)[], kind: keyof typeof failures): Promise<NodeFileInfo[]> {
    await needNetwork()
    const { uploaded, failed, toastShown } = await uploadDocuments(
      files,
      monthFolder(`${communityId.value || 0}/process/${projectCode}/${kind}`),
      { allOrNothing: true, cover },
    )
    // One failed file fails the whole round. `__toastHandled` passes on whether the upload has
    // already shown a message.
    if (failed.length) throw { __toastHandled: toastShown, msg: failures[kind] }
    return newFileInfos(
      node,
      uploaded,
      files.map(({ size }) => size),
    )
  }

  // Returns without a request if nothing was chosen or if the upload failed, which `sayFailure`
  // handles.
  async function attach(node: StageNode, files: (PickedImage | PickedFile)[], kind: keyof typeof failures): Promise<void> {
    const fileInfos = files.length ? await upload(node, files, kind).catch(sayFailure) : undefined
    if (!fileInfos?.length) return
    await changeTree({
      send: { code: node.code, projectCode, fileInfos },
      busy: '上传中',
      call: relateNodeFiles,
      // The files count as linked only if the node has the address of every one of them. If the
      // node is gone, `known` is undefined and the answer is false.
      async findOutcome(sent) {
        const known = nodesOf(await treeNow())
          .find(({ code }) => code === sent.code)
          ?.files?.map(({ fileUrl }) => fileUrl)
        return sent.fileInfos.every(({ url }) => known?.includes(url))
      },
      recordKey: `files of ${node.code}`,
      done: '保存成功',
    })
  }

  // Remembers the node before the first wait, so that it is already set when photos come in from
  // the camera page.
  async function handleSelectType(node: StageNode) {
    currentItem = node
    const choice = await chooseAction(['拍摄', '从相册选择'], { cancelText: '取消' })
    if (choice === 0)
      await attach(node, await photosFrom('camera', { unionCode: 'teamwork.100', type: 'process', maxCount: atOnce }), 'images')
    // A refused permission becomes an empty list, with which `attach` ends quietly.
    if (choice === 1)
      await attach(
        node,
        await withCameraPermission().then(
          () => photosFrom('album', { count: atOnce, sizeType: ['compressed'] }),
          () => [],
        ),
        'images',
      )
  }

  async function handleChooseFile(node: StageNode) {
    currentItem = node
    await attach(node, await chooseDocuments({ count: atOnce, endings }), 'files')
  }

  // Returns false if no node has been chosen yet, as there is nowhere to put the photos.
  onCameraPhotos(({ file }) => (currentItem ? void attach(currentItem, file, 'images') : false))

  // Documents have a `glyph` and are named in the question; pictures are asked about without a
  // title.
  const handleDelete = ({ sourceLinkCode, title, glyph }: ShownFile) =>
    changeTree({
      send: sourceLinkCode,
      ask: { title: '删除确认', content: glyph ? `是否删除文件【${title}】？` : '是否删除选中图片？', confirmText: '删除', danger: true },
      call: releaseProjectFile,
      // Searches the files of all nodes, as only the code of the link is known here.
      findOutcome: async (linkCode) =>
        !nodesOf(await treeNow()).some(({ files }) => files?.some((file) => file.sourceLinkCode === linkCode)),
      recordKey: `without ${sourceLinkCode}`,
      done: '删除成功',
      reloadIn: 1500,
    })

  return { handleSelectType, handleChooseFile, handleDelete }
}
