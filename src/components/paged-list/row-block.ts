import { defineComponent, type FunctionalComponent, h, onErrorCaptured, type PropType, ref, type SlotsType } from 'vue'
import { failedToDraw } from '@/runtime'
import type { RowBlock } from './listRun'
import { useRest } from './useRest'

interface Rows {
  rows: unknown[]
  offset: number
}

const DrawnRows: FunctionalComponent<Rows> = (props, { slots }) => slots.default?.(props)
DrawnRows.props = ['rows', 'offset']

/**
 * Draws the rows of one page. If a row changes, only its page is drawn again. Each page has its own element, which spares the
 * browser work on the other pages, too.
 */
export default defineComponent({
  props: { block: { type: Object as PropType<RowBlock<unknown>>, required: true } },
  slots: Object as SlotsType<{ default: Rows }>,
  setup(props, { slots }) {
    const element = ref<HTMLElement>()
    useRest(element)
    // A row that can't be drawn leaves its whole page blank. From then on each row is drawn separately, and only the faulty row is
    // missing.
    const oneByOne = ref(false)
    onErrorCaptured((_error, _part, place) => void (oneByOne.value ||= failedToDraw(place)))

    return () => {
      const { rows, offset } = props.block
      const parts = oneByOne.value ? rows.map((row, index) => ({ rows: [row], offset: offset + index })) : [{ rows, offset }]
      return h(
        'div',
        { ref: element, class: 'paged-list__rows' },
        parts.map((part) => h(DrawnRows, part, { default: slots.default })),
      )
    }
  },
})
