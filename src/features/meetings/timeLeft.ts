import type { RiskWarningSubject } from '@/common/api/poll'

/** Returns the time that is left: in hours near the end, in days before that. */
export const timeLeft = ({ hours, days }: Pick<RiskWarningSubject, 'hours' | 'days'>) => (hours > 0 ? `${hours}小时` : `${days}天`)
