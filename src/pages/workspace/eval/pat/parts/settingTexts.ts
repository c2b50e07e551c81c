import type { CheckItemSetting } from '@/features/inspection/projectCopy'

const labelled = (labels: string[]) => labels.map((label, index) => ({ label, value: index + 1 }))

export const placeTypes = labelled(['楼层查验', '电梯查验', '公区查验'])
/** Precision of the place for results on floors: the building, the unit or the floor. */
export const placeLevels = labelled(['到楼栋', '到单元', '到楼层'])

export const textOf = (choices: typeof placeTypes, value: number) => choices.find((choice) => choice.value === value)?.label ?? ''

export const settingText = ({ open, type, level }: CheckItemSetting) =>
  !open ? '未开启' : type === 1 ? textOf(placeLevels, level) : textOf(placeTypes, type)
