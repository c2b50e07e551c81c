import type { RiskWarningSubject } from '@/common/api/poll'

/** Hours near the end, days before that. */
export const timeLeft = ({ hours, days }: Pick<RiskWarningSubject, 'hours' | 'days'>) => (hours > 0 ? `${hours}小时` : `${days}天`)
