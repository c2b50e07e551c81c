import { collection } from '../../collection'

/** A tag that staff put on houses. Each tagged house can have its own remark. */
export interface HouseTag {
  code: string
  text: string
  type: number
}

const texts = ['重点业主', '独居老人', '长期出租', '产权纠纷', '公司产权']

export const houseTags = collection<HouseTag>(() => texts.map((text, index) => ({ code: `HT0${index + 1}`, text, type: 1 })))

export const tagText = (tagCode: string) => houseTags.find(({ code }) => code === tagCode)!.text

/**
 * Returns true for tags that visitors should know about before they ring: an old person who lives alone, a quarrel over the property.
 */
export const isSpecial = ({ tagCode }: { tagCode: string }) => ['HT02', 'HT04'].includes(tagCode)
