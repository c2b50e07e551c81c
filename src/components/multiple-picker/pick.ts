import { openPopup } from '@/runtime'
import type { PickerChoice, PickerProps, PickerValue } from './pickerChoice'

type Field<Option> = keyof Option & string

/** `labelKey` names the fields of the options, where they aren't called `label`, `value` and `desc`. */
interface PickOptions<Option, ValueField extends Field<Option>> extends Omit<PickerProps, 'columns' | 'labelKey' | 'isSingle'> {
  columns: Option[]
  labelKey?: { label?: Field<Option>, value?: ValueField, desc?: Field<Option> }
  /** After each tap. */
  onChange?: (choice: PickerChoice) => void
  /** What has just been unticked. */
  onCancelSelect?: (values: PickerValue[]) => void
}

async function pick(options: object, chosen: unknown, isSingle: boolean) {
  const props = { ...options, isSingle, chosen } as PickerProps & { chosen: PickerChoice }
  return (await openPopup(() => import('./multiple-picker.vue'), props, undefined))?.choice
}

/** One value of a list from below; undefined when none was chosen. */
export const pickOne = <Option extends object, ValueField extends Field<Option> = Field<Option> & 'value'>(options: PickOptions<Option, ValueField>, chosen?: Option[ValueField]) =>
  pick(options, chosen, true) as Promise<Option[ValueField] | undefined>

/** Several of them; undefined when the list was closed. */
export const pickSeveral = <Option extends object, ValueField extends Field<Option> = Field<Option> & 'value'>(options: PickOptions<Option, ValueField>, chosen: Option[ValueField][] = []) =>
  pick(options, chosen, false) as Promise<Option[ValueField][] | undefined>
