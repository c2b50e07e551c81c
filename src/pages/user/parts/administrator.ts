import { getUserInfo } from '@/common/utils/auth'

const ofOperators = 10000

/**
 * Tells whether the organisation above the user's organisation is of the type `ofOperators`. Only then can the user choose
 * telephonists, or change the organisation of other staff.
 */
export const isAdministrator = () => getUserInfo()?.parentOrgType === ofOperators
