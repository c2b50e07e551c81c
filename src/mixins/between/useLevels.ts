import { computed, shallowRef } from 'vue'
import { onBackPress, tapBackArrow } from '@/runtime'
import { useSwipe } from '../touch/useSwipe'

/**
 * The levels of a tree that one page walks down. The back key and the arrow lead one level up, from the top back to the
 * page below; so does a finger that moves to the right, where the page gives `swipes` to an element.
 */
export function useLevels<Level>(
  top: Level,
  {
    changed,
    toTop = false,
  }: {
    /** The page shows another level now. */
    changed?: (level: Level) => void
    /** Up means to the top one at once. */
    toTop?: boolean
  },
) {
  const levels = shallowRef([top])
  const level = computed(() => levels.value[levels.value.length - 1])

  function walk(way: Level[]) {
    levels.value = way
    changed?.(level.value)
  }

  /** Up to the top one. Answers whether there was a way. */
  function up(count = 1): boolean {
    const { length } = levels.value
    if (length > 1) walk(levels.value.slice(0, Math.max(1, length - count)))
    return length > 1
  }

  onBackPress(() => up(toTop ? Infinity : 1))

  return {
    /** From the top. */
    levels,
    level,
    down: (next: Level) => walk([...levels.value, next]),
    up,
    swipes: useSwipe({ within: 1000, isFar: (distance) => distance >= 80, right: tapBackArrow }),
  }
}
