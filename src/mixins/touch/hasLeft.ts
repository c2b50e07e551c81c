/** Tells whether a `blur` means that the user has left the field. Fields also get a `blur` when the app goes to the background. */
export const hasLeft = ({ target }: FocusEvent): boolean => target !== document.activeElement
