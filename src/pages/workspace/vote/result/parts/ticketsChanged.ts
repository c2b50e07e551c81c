import { events, onEvent } from '@/runtime'

const name = 'codeReusltNeedReload'

/** To be called with the answer to each change of a ticket: the list of voters shows their tickets too. */
export const tellTicketsChanged = () => events.emit(name, true)

/** For the setup of a page. */
export const onTicketsChanged = (reload: () => unknown) => onEvent(name, (changed) => changed && reload())
