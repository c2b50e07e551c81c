import { fail } from '../../service'
import { type FormDimension, type SupervisionForm, supervisionForms } from './forms'
import { type SupervisedItem, supervisedItems } from './items'

// A form serves many assets and points, but each asset or point has its own dimensions: the codes of the form and of its dimensions
// end with the code of the asset or point.

const mark = '-'

export const codeAt = (code: string, item: SupervisedItem) => code + mark + item.code
export const codeWithout = (code: unknown) => String(code ?? '').split(mark)[0]

/** Returns the asset or point whose code is at the end of this code, or undefined. */
export const itemIn = (code: unknown): SupervisedItem | undefined =>
  supervisedItems.find((item) => item.code === String(code ?? '').split(mark)[1])

export const itemByCode = (code: unknown) => supervisedItems.find((item) => item.code === code) ?? fail('监理对象不存在')
export const formByCode = (code: unknown): SupervisionForm =>
  supervisionForms.find((form) => form.code === codeWithout(code)) ?? fail('监理表单不存在')

export const dimensionsOf = ({ formCode }: SupervisedItem): FormDimension[] => (formCode ? formByCode(formCode).dimensions : [])
