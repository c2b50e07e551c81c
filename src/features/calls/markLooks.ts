import { ABSTAINED, AGREED, NOTHING, OBJECTED } from './phoneBallot'

/**
 * Text, icon and colour of each mark, by the `choiceStatus` of a choice. NOTHING has the mark "从多" (with the majority), which shows
 * only if the user has answered the whole question this way.
 */
export const markLooks: Record<number, { text: string; glyph: string; color?: string }> = {
  [AGREED]: { text: '赞同', glyph: 'zicon-agree', color: 'var(--good)' },
  [OBJECTED]: { text: '反对', glyph: 'zicon-disagree', color: 'var(--bad)' },
  [ABSTAINED]: { text: '弃权', glyph: 'zicon-giveup' },
  [NOTHING]: { text: '从多', glyph: 'zicon-frommost', color: 'var(--primary)' },
}
