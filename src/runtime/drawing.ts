/**
 * Whether an error that a component hands up comes from its setup or its template, which leaves a gap; all others leave
 * what is drawn as it is. The framework's builds for the desk and for users word the place differently.
 */
export const failedToDraw = (place: string): boolean => /^(setup|render) function$|#runtime-[01]$/.test(place)
