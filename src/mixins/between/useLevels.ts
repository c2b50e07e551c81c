import { computed, shallowRef } from 'vue'
import { onBackPress, tapBackArrow } from '@/runtime'
import { useSwipe } from '../touch/useSwipe'

/**
 * Leads through a tree on one page, level by level. The back key, the arrow and a swipe to the right lead one level up, and from the
 * top level to the page below. For the swipe, let the touch events of an element call `swipes.begin`, `swipes.end` and
 * `swipes.cancel`.
 */
export function useLevels<Level>(
  top: Level,
  {
    changed,
    toTop = false,
  }: {
    /** Called when the page shows another level. */
    changed?: (level: Level) => void
    /** The back key, the arrow and a swipe lead to the top level at once. */
    toTop?: boolean
  },
) {
  const levels = shallowRef([top])
  const level = computed(() => levels.value[levels.value.length - 1])

  function walk(way: Level[]) {
    levels.value = way
    changed?.(level.value)
  }

  /** Leads up by `count` levels, at most to the top level. Returns false if the page already shows the top level. */
  function up(count = 1): boolean {
    const { length } = levels.value
    if (length > 1) walk(levels.value.slice(0, Math.max(1, length - count)))
    return length > 1
  }

  onBackPress(() => up(toTop ? Infinity : 1))

  return {
    /** Levels from the top to the present one. */
    levels,
    level,
    down: (next: Level) => walk([...levels.value, next]),
    up,
    swipes: useSwipe({ within: 1000, isFar: (distance) => distance >= 80, right: tapBackArrow }),
  }
}
