/** `result` "0" means success; lists and records come in `data`. */
export interface PluginAnswer { result?: string; message?: string; data?: unknown; [field: string]: unknown }
export type PluginOperation = (options: Record<string, unknown>, callback?: (answer: PluginAnswer) => void) => void
export type NativePlugin = Record<string, PluginOperation>

/** The terminal's own plugin of that name, one handle per plugin; null where there is none. */
export function loadNativePlugin(_name: string): NativePlugin | null { return null }
