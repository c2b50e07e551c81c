/** Whether a `blur` means that the user has left the field. The field also gets one when the app goes to the background. */
export const hasLeft = ({ target }: FocusEvent): boolean => target !== document.activeElement
