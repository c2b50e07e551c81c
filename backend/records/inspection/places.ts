import { collection } from '../../collection'
import { demoFile } from '../../files'

export type PlaceKind = 'group' | 'building' | 'unit' | 'floor' | 'lift' | 'house' | 'area' | 'document' | 'point' | 'spot'

/** A place that a project checks. Places form trees by `parentCode`. A spot is a public place that an inspector has named. */
export interface InspectionPlace {
  assignCode: string
  code: string
  kind: PlaceKind
  name: string
  /** Names of the places above and of this place, separated by "/". The group of buildings above is included only for spots. */
  fullName: string
  /** Empty for top places. */
  parentCode: string
  /** Only for assessment points without points below them: each of these points is a separate community. */
  communityId?: number
  /** Only for lifts. A lift without device codes can't be inspected yet. */
  device?: LiftDevice
}

interface LiftDevice {
  deviceCode: string
  deviceIdentificationCode: string
  deviceImages: string[]
  deviceInnerImages: string[]
}

type Branch = [kind: PlaceKind, code: string, name: string, below?: Branch[]]

/** Houses by the number of their unit: few houses with shops below them, many houses, and none yet. */
const houses: Record<string, string[]> = {
  '0301': ['101室', '102室', '201室', '202室', '商铺A&B#1', '沿湖墅南路底层商铺（原物业服务中心及业主活动室）'],
  '0302': Array.from({ length: 30 }, (_house, index) => `${Math.floor(index / 2) + 1}0${(index % 2) + 1}室`),
  '0501': [],
  '0701': ['101室', '102室', '201室', '202室'],
}

const unit = (number: string, name: string, lifts = [`DT${number}1`, `DT${number}2`]): Branch => [
  'unit',
  `DY${number}`,
  name,
  [
    ...lifts.map((code, index): Branch => ['lift', code, `${index + 1}号电梯`]),
    ...['地下一层', '1层', '2层', '3层'].map((floor, index): Branch => ['floor', `LC${number}${index}`, floor]),
    ...houses[number].map((house, index): Branch => ['house', `FW${number}${String(index + 1).padStart(2, '0')}`, house]),
  ],
]

const buildings = (lifts?: string[]): Branch[] => [
  [
    'group',
    'ZT01',
    '南苑组团',
    [
      ['building', 'LD03', '3幢', [unit('0301', '1单元', lifts), unit('0302', '2单元', lifts ?? ['DT0101', 'DT0102'])]],
      ['building', 'LD05', '5幢', [unit('0501', '1单元', lifts)]],
    ],
  ],
  ['group', 'ZT02', '北苑组团', [['building', 'LD07', '7幢', [unit('0701', '1单元', lifts)]]]],
  ['group', 'ZT03', '滨河组团（待交付）'],
]

/** Names of some lifts, in place of a numbered name such as "1号电梯". */
const liftNames: Record<string, string> = {
  DT05011: '东侧担架电梯（可停放一副担架床）',
  DT05012: '西侧货梯（搬家时须由物业人员开启）',
  DT07011: "东梯'2号",
}

const areas: Branch[] = [
  [
    'area',
    'GC0001',
    '地下车库',
    [
      ['area', 'GC0101', '东区车位'],
      ['area', 'GC0102', '西区车位'],
    ],
  ],
  [
    'area',
    'GC0002',
    '中心花园',
    [
      ['area', 'GC0201', '儿童游乐区'],
      ['area', 'GC0202', '健身步道'],
    ],
  ],
  ['area', 'GC0003', '小区东门'],
]

const documents: Branch[] = [
  ['document', 'ZL0001', '工程竣工资料'],
  ['document', 'ZL0002', '设备随机资料'],
]

const parts: Branch[] = [
  [
    'area',
    'QY01',
    '住宅区',
    [
      [
        'area',
        'QY0101',
        '南苑组团',
        [
          [
            'area',
            'QY010101',
            '3幢及周边',
            [
              ['lift', 'DT3101', '1单元客梯'],
              ['lift', 'DT3102', '2单元客梯'],
            ],
          ],
          ['area', 'QY010102', '5幢及周边'],
        ],
      ],
      ['area', 'QY0102', '北苑组团'],
    ],
  ],
  [
    'area',
    'QY02',
    '沿河商业街',
    [
      ['lift', 'DT3201', '东侧观光电梯'],
      ['lift', 'DT3202', '西侧无障碍电梯'],
      ['lift', 'DT3272', '商铺货梯'],
    ],
  ],
  ['area', 'QY03', '地下车库与设备用房'],
]

const estates = [
  '仓基新村',
  '长乐苑',
  '流水苑',
  '三塘竹苑',
  '信义坊公寓',
  '文锦苑',
  '紫金文苑',
  '西溪风情',
  '大关东二苑',
  '翠苑三区',
  '德加公寓',
  '左岸花园',
  '运河上院',
  '云栖蝶谷',
  '湖滨花园',
  '杨柳郡四季',
]
const estate = (code: string, name: string): Branch => ['point', code, name]
const estatesOf = (names: string[], first: number) => names.map((name, index) => estate(`KD${first + index}`, name))

const points: Branch[] = [
  [
    'point',
    'JD1',
    '湖墅街道',
    [
      ['point', 'SQ11', '仓基新村社区', estatesOf(['仓基新村东区', '仓基新村西区'], 201)],
      ['point', 'SQ12', '霞湾社区', estatesOf(['霞湾巷小区'], 203)],
    ],
  ],
  ['point', 'JD2', '大关街道', [['point', 'SQ21', '香积寺社区', estatesOf(['香积寺路91号院'], 204)]]],
  ['point', 'JD3', '拱宸桥西历史街区及沿运河保护区联合管理办公室', estatesOf(['桥西直街'], 205)],
  ...estatesOf(
    ['一期', '二期'].flatMap((part) => estates.map((name) => name + part)),
    301,
  ),
]

export const inspectionPlaces = collection<InspectionPlace>(() => [
  ...placesOf('XC3001', [...buildings(), ...areas, ...documents]),
  ...[
    ['GD0001', '南苑组团/3幢/2单元', '大堂东侧'],
    ['GD0002', '北苑组团/7幢/1单元', '门前绿地'],
    ['GD0003', '滨河组团/11幢/1单元', '消防通道口'],
  ].map(([code, unit, name]) => newSpot('XC3001', code!, unit!, name!)),
  ...placesOf('XC3002', parts),
  ...placesOf('KH3001', [...buildings(), ...areas]),
  ...placesOf('KH3002', buildings()),
  ...placesOf('KH3003', points),
  // The buildings of this project have no lifts.
  ...placesOf('KH3004', [...buildings([]), ...areas]),
])

function placesOf(assignCode: string, branches: Branch[], parent?: InspectionPlace): InspectionPlace[] {
  // Codes differ between the projects, because a place is found by its code alone.
  const own = (code: string) => (assignCode === 'XC3001' ? code : `${assignCode}-${code}`)
  return branches.flatMap(([kind, code, name, below = []]) => {
    const place = newPlace(assignCode, own(code), kind, liftNames[code] ?? name, parent)
    if (kind === 'lift' && !code.endsWith('72')) place.device = demoDevice(code)
    if (kind === 'point' && !below.length) place.communityId = 6000 + Number(code.slice(2))
    return [place, ...placesOf(assignCode, below, place)]
  })
}

const demoDevice = (code: string): LiftDevice => ({
  deviceCode: `3110330105${code.slice(2)}`,
  deviceIdentificationCode: `浙A${code.slice(2)}`,
  deviceImages: [demoFile('demo-lift-door.svg')],
  deviceInnerImages: [demoFile('demo-paper-1.svg')],
})

function newPlace(assignCode: string, code: string, kind: PlaceKind, name: string, parent?: InspectionPlace): InspectionPlace {
  const fullName = parent && parent.kind !== 'group' ? `${parent.fullName}/${name}` : name
  return { assignCode, code, kind, name, fullName, parentCode: parent?.code ?? '' }
}

function newSpot(assignCode: string, code: string, unitName: string, name: string): InspectionPlace {
  return { assignCode, code, kind: 'spot', name, fullName: `${unitName}/${name}`, parentCode: '' }
}

let lastCode = 1000

/** Returns the spot with this name at a unit. If there is none, the spot is added. */
export function spotAt(assignCode: string, unitName: string, name: string): InspectionPlace {
  const known = inspectionPlaces.find(
    (place) => place.kind === 'spot' && place.assignCode === assignCode && place.fullName === `${unitName}/${name}`,
  )
  if (known) return known
  const added = newSpot(assignCode, `XZ${++lastCode}`, unitName, name)
  inspectionPlaces.push(added)
  return added
}

export function addPlace(assignCode: string, kind: PlaceKind, name: string, parent?: InspectionPlace): InspectionPlace {
  const added = newPlace(assignCode, `XZ${++lastCode}`, kind, name, parent)
  inspectionPlaces.push(added)
  return added
}

export const placeByCode = (code: unknown) => inspectionPlaces.find((known) => known.code === code)

export const placesBelow = (assignCode: unknown, parentCode: string) =>
  inspectionPlaces.filter((place) => place.assignCode === assignCode && place.parentCode === parentCode)

/** Returns the branches of a project that lead to places of one kind. `nodeOf` turns each place into a node of the reply. */
export function placeTree<Node>(
  assignCode: unknown,
  kind: PlaceKind,
  nodeOf: (place: InspectionPlace, level: number, below: Node[]) => Node,
  parentCode = '',
  level = 1,
): Node[] {
  return placesBelow(assignCode, parentCode).flatMap((place) => {
    const below = placeTree(assignCode, kind, nodeOf, place.code, level + 1)
    return below.length || place.kind === kind ? [nodeOf(place, level, below)] : []
  })
}
