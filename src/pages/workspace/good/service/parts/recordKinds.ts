/** What differs between the records of the services that put things on site. */
export interface RecordKind {
  serviceChannel: number
  /** The first is the usual one. */
  types: { value: number; label: string }[]
  /** Somewhere in the community, named by hand: such records are deleted, the others edited. */
  hasPoint: boolean
  /** The most photos of one record. */
  limit: number
  /** How many stand in a row. */
  columns: number
  /** Which watermark the camera prints. */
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
