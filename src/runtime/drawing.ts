/**
 * Tells whether an error comes from a component's setup or template, and so leaves a gap on the page. Other errors leave the page
 * as it is drawn. The framework words `place` differently in development and in the build for users.
 */
export const failedToDraw = (place: string): boolean => /^(setup|render) function$|#runtime-[01]$/.test(place)
