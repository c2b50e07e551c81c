import { defineComponent, h, type PropType, type SlotsType } from 'vue'
import type { RowBlock } from './listRun'

/** Draws the rows of one page, and only them again when they change. An element of its own spares the browser the others too. */
export default defineComponent({
  props: { block: { type: Object as PropType<RowBlock<unknown>>, required: true } },
  slots: Object as SlotsType<{ default: { rows: unknown[], offset: number } }>,
  setup: (props, { slots }) => () => h('div', slots.default?.({ rows: props.block.rows, offset: props.block.offset })),
})
