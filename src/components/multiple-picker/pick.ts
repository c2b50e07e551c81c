import { openPopup } from '@/runtime'
import type { PickerProps } from './pickerChoice'

type Field<Option> = keyof Option & string

interface PickOptions<Option, ValueField extends Field<Option>, Choice> extends Omit<PickerProps, 'columns' | 'labelKey' | 'isSingle'> {
  columns: Option[]
  /** Names of the options' fields, if they aren't called `label`, `value` and `desc`. */
  labelKey?: { label?: Field<Option>; value?: ValueField; desc?: Field<Option> }
  /** Called with the present choice whenever the user ticks or unticks an option. */
  onChange?: (choice: Choice) => void
  /** Called with the values that the user has just unticked. */
  onCancelSelect?: (values: Option[ValueField][]) => void
}

const pick = async (options: object) => (await openPopup(() => import('./multiple-picker.vue'), options as PickerProps, undefined))?.choice

/** Lets the user choose one value from a list. undefined: nothing was chosen. */
export const pickOne = <Option extends object, ValueField extends Field<Option> = Field<Option> & 'value'>(
  options: PickOptions<Option, ValueField, Option[ValueField]>,
  chosen?: Option[ValueField],
) => pick({ ...options, isSingle: true, chosen }) as Promise<Option[ValueField] | undefined>

/** Lets the user choose several values from a list. undefined: the list was closed without "确定". */
export const pickSeveral = <Option extends object, ValueField extends Field<Option> = Field<Option> & 'value'>(
  options: PickOptions<Option, ValueField, Option[ValueField][]>,
  chosen: Option[ValueField][] = [],
) => pick({ ...options, isSingle: false, chosen }) as Promise<Option[ValueField][] | undefined>
