import { fail } from '../../service'
import { type FormDimension, type SupervisionForm, supervisionForms } from './forms'
import { type SupervisedItem, supervisedItems } from './items'

// One form serves many assets and points, but each of them has dimensions of its own: their codes, and that of the form,
// end with the asset's or point's code.

const mark = '-'

export const codeAt = (code: string, item: SupervisedItem) => code + mark + item.code
export const codeWithout = (code: unknown) => String(code ?? '').split(mark)[0]

/** The asset or point that a code ends with, if it does. */
export const itemIn = (code: unknown): SupervisedItem | undefined =>
  supervisedItems.find((item) => item.code === String(code ?? '').split(mark)[1])

export const itemByCode = (code: unknown) => supervisedItems.find((item) => item.code === code) ?? fail('监理对象不存在')
export const formByCode = (code: unknown): SupervisionForm =>
  supervisionForms.find((form) => form.code === codeWithout(code)) ?? fail('监理表单不存在')

export const dimensionsOf = ({ formCode }: SupervisedItem): FormDimension[] => (formCode ? formByCode(formCode).dimensions : [])
