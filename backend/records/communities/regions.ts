import { collection } from '../../collection'

/** A province, city, district, street or village. `parentId` is the id of the region above, 0 for provinces. */
export interface Region {
  id: number
  parentId: number
  name: string
}

type Tree = { [name: string]: Tree | string[] }

/** Names of all regions. A number before a name is the region's official number on its level; other regions are numbered in order. */
const tree: Tree = {
  '33 浙江省': {
    杭州市: {
      '05 拱墅区': {
        湖墅街道: ['仓基新村社区', '双荡弄社区', '长乐苑社区'],
        大关街道: ['香积寺社区', '东二苑社区', '西一社区'],
        米市巷街道: ['大塘巷社区', '红石板社区'],
        小河街道: ['桥弄街社区', '长征桥社区'],
      },
      '06 西湖区': { 翠苑街道: ['学院路社区', '翠苑一区社区'], 文新街道: ['德加社区', '骆家庄社区'] },
      '02 上城区': { 清波街道: ['柳翠井巷社区'], 小营街道: ['葵巷社区', '大学路社区'] },
      '10 余杭区': { 仓前街道: ['葛巷社区', '太炎社区'], 五常街道: ['浙江村社区'], 百丈镇: [] },
      // Streets haven't been entered yet.
      '14 钱塘区': {},
    },
    宁波市: { '03 海曙区': { 月湖街道: ['桂井社区', '平桥社区'] }, '12 鄞州区': { 首南街道: ['茶亭社区'] } },
    温州市: { 鹿城区: { 五马街道: ['墨池社区'] } },
  },
  '32 江苏省': {
    南京市: { '02 玄武区': { 新街口街道: ['北门桥社区'] }, '05 建邺区': { 沙洲街道: ['莲花社区'] } },
    '05 苏州市': { '08 姑苏区': { 平江街道: ['历史街区社区'] } },
  },
  '31 上海市': { 上海市: { '15 浦东新区': { 花木街道: ['由由社区', '联洋社区'] }, '04 徐汇区': { 田林街道: ['爱建园社区'] } } },
}

export const regions = collection<Region>(() => below(tree, 0, ''))

/**
 * Returns the regions below a region. Official numbers have two digits for each level down to the districts, filled up to six, then
 * three more for each further level.
 */
function below(part: Tree | string[], parentId: number, prefix: string): Region[] {
  const keys = Array.isArray(part) ? part : Object.keys(part)
  return keys.flatMap((key, index) => {
    const [name, number = String(index + 1)] = key.split(' ').reverse() as [string, string?]
    const digits = prefix + number.padStart(prefix.length < 6 ? 2 : 3, '0')
    const id = Number(digits.padEnd(6, '0'))
    return [{ id, parentId, name }, ...(Array.isArray(part) ? [] : below(part[key], id, digits))]
  })
}

/** Returns the regions with these names, one for each level from the province down. */
export function regionPath(...names: string[]): Region[] {
  let parentId = 0
  return names.map((name) => {
    const region = regions.find((entry) => entry.parentId === parentId && entry.name === name)!
    parentId = region.id
    return region
  })
}
