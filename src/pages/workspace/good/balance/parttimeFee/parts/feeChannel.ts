import { serviceChannelKinds } from '@/common/api/serviceChannelKinds'

/** Returns the kind of service that a page address names. If the address names none, `addFee` and `detailPage` use "offline". */
export const feeChannel = (word: string) => serviceChannelKinds.find(({ key }) => key === word)
