import { openPopup } from '@/runtime'
import type { PickerProps } from './pickerChoice'

type Field<Option> = keyof Option & string

interface PickOptions<Option, ValueField extends Field<Option>, Choice> extends Omit<PickerProps, 'columns' | 'labelKey' | 'isSingle'> {
  columns: Option[]
  /** Names the fields of the options, where they aren't called `label`, `value` and `desc`. */
  labelKey?: { label?: Field<Option>; value?: ValueField; desc?: Field<Option> }
  /** After each tap. */
  onChange?: (choice: Choice) => void
  /** What has just been unticked. */
  onCancelSelect?: (values: Option[ValueField][]) => void
}

const pick = async (options: object) => (await openPopup(() => import('./multiple-picker.vue'), options as PickerProps, undefined))?.choice

/** One value of a list from below; undefined when none was chosen. */
export const pickOne = <Option extends object, ValueField extends Field<Option> = Field<Option> & 'value'>(
  options: PickOptions<Option, ValueField, Option[ValueField]>,
  chosen?: Option[ValueField],
) => pick({ ...options, isSingle: true, chosen }) as Promise<Option[ValueField] | undefined>

/** Several of them; undefined when the list was closed. */
export const pickSeveral = <Option extends object, ValueField extends Field<Option> = Field<Option> & 'value'>(
  options: PickOptions<Option, ValueField, Option[ValueField][]>,
  chosen: Option[ValueField][] = [],
) => pick({ ...options, isSingle: false, chosen }) as Promise<Option[ValueField][] | undefined>
