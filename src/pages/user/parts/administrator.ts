import { getUserInfo } from '@/common/utils/auth'

const ofOperators = 10000

/**
 * Tells whether the user may choose telephonists, and change the organisation of other staff. This depends on the type of the
 * organisation above the user's own.
 */
export const isAdministrator = () => getUserInfo()?.parentOrgType === ofOperators
