import { serviceChannelKinds } from '@/common/api/serviceChannelKinds'

/** The kind of service that an address names; the pages behind the overview take that on the spot where it names none. */
export const feeChannel = (word: string) => serviceChannelKinds.find(({ key }) => key === word)
