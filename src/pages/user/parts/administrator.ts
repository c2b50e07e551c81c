import { getUserInfo } from '@/common/utils/auth'

const ofOperators = 10000

/** Whether the user's organisation is one that looks after the others. */
export const isAdministrator = () => getUserInfo()?.parentOrgType === ofOperators
