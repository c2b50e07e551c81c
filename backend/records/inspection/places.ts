import { collection } from '../../collection'

/** Where a project checks. */
export interface InspectionPlace {
  assignCode: string
  code: string
  kind: 'lift' | 'unit' | 'house' | 'area'
  name: string
  /** From the building on, parted by "/". */
  fullName: string
  /** Of the unit that it lies in; empty when there is none. */
  parentCode: string
}

export const inspectionPlaces = collection<InspectionPlace>(() => [
  place('lift', 'DT0101', '3幢/2单元/1号电梯'),
  place('lift', 'DT0102', '3幢/2单元/2号电梯'),
  place('unit', 'DY0302', '3幢/2单元'),
  ...['101室', '102室', '201室', '202室'].map((name, index) => place('house', `FW03020${index + 1}`, `3幢/2单元/${name}`, 'DY0302')),
  place('area', 'GQ0001', '3幢/地下车库'),
])

function place(kind: InspectionPlace['kind'], code: string, fullName: string, parentCode = ''): InspectionPlace {
  return { assignCode: 'XC3001', kind, code, fullName, name: fullName.split('/').pop()!, parentCode }
}

export const placeByCode = (code: unknown) => inspectionPlaces.find((known) => known.code === code)
