import { defineComponent, type PropType, type SlotsType } from 'vue'
import type { RowBlock } from './listRun'

/** Draws the rows of one page, and only them again when they change. */
export default defineComponent({
  props: { block: { type: Object as PropType<RowBlock<unknown>>, required: true } },
  slots: Object as SlotsType<{ default: { rows: unknown[], offset: number } }>,
  setup: (props, { slots }) => () => slots.default?.({ rows: props.block.rows, offset: props.block.offset }),
})
