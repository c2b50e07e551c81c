/** Differences between the records of services that place something on site. */
export interface RecordKind {
  serviceChannel: number
  /** Types of records. The first is preset. */
  types: { value: number; label: string }[]
  /** The user enters a place within the community, such as "东门". Records with a place can be deleted, all others can be edited. */
  hasPoint: boolean
  /** Largest number of photos per record. */
  limit: number
  /** Number of photos in a row. */
  columns: number
  /** Selects the watermark that the camera prints. */
  camera: { unionCode: string; type: string }
}

export const noticeRecords: RecordKind = {
  serviceChannel: 4,
  types: [
    { value: 1, label: '挂横幅' },
    { value: 2, label: '贴公告' },
  ],
  hasPoint: true,
  limit: 3,
  columns: 3,
  camera: { unionCode: 'goods.100', type: 'goodsNotice' },
}

export const materialRecords: RecordKind = {
  serviceChannel: 5,
  types: [{ value: 3, label: '送物料' }],
  hasPoint: false,
  limit: 4,
  columns: 2,
  camera: { unionCode: 'goods.101', type: 'goodsMaterial' },
}
