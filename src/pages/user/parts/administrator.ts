import { getUserInfo } from '@/common/utils/auth'

const ofOperators = 10000

/** Tells whether the user's organisation manages the other organisations. */
export const isAdministrator = () => getUserInfo()?.parentOrgType === ofOperators
