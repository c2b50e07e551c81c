import { events, onEvent } from '@/runtime'

const name = 'codeReusltNeedReload'

/**
 * Tells the list of voters to load again, because it shows their tickets. Call after each request that changes a ticket, even if the
 * response got lost: the server may have made the change.
 */
export const tellTicketsChanged = () => events.emit(name, true)

/** Runs `reload` when tickets have changed. Call in the setup of a page. */
export const onTicketsChanged = (reload: () => unknown) => onEvent(name, (changed) => changed && reload())
