import { events, onEvent } from '@/runtime'

const name = 'codeReusltNeedReload'

/**
 * To be called after each call that changes a ticket: the list of voters shows their tickets too. Also without an answer,
 * since the server may have made the change.
 */
export const tellTicketsChanged = () => events.emit(name, true)

/** For the setup of a page. */
export const onTicketsChanged = (reload: () => unknown) => onEvent(name, (changed) => changed && reload())
