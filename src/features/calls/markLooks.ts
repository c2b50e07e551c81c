import { ABSTAINED, AGREED, NOTHING, OBJECTED } from './phoneBallot'

/** Looks of the marks, by `choiceStatus`. NOTHING stands for a choice that goes with the majority. */
export const markLooks: Record<number, { text: string; glyph: string; color?: string }> = {
  [AGREED]: { text: '赞同', glyph: 'zicon-agree', color: 'var(--good)' },
  [OBJECTED]: { text: '反对', glyph: 'zicon-disagree', color: 'var(--bad)' },
  [ABSTAINED]: { text: '弃权', glyph: 'zicon-giveup' },
  [NOTHING]: { text: '从多', glyph: 'zicon-frommost', color: 'var(--primary)' },
}
