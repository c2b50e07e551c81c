import { cannotTell } from '@/mixins/attempts'

/** For a look-up by what isn't on a list any more: without a list nobody can tell. */
export function listed<Entry>(entries: Entry[] | null | undefined): Entry[] {
  if (!Array.isArray(entries)) throw cannotTell
  return entries
}
