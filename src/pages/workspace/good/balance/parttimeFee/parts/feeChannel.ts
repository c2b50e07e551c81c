import { serviceChannelKinds } from '@/common/api/serviceChannelKinds'

/**
 * Returns the kind of service that a page address names. If the address names none, the pages for payments, refunds and details pass
 * "offline".
 */
export const feeChannel = (word: string) => serviceChannelKinds.find(({ key }) => key === word)
