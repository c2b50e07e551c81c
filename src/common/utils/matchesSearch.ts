/** Whether one of the texts holds what is searched for. A record may lack some of them, such as a name. */
export const matchesSearch = (search: string, ...texts: (string | null | undefined)[]): boolean =>
  !search || texts.some((text) => text?.includes(search))
