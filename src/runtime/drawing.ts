/**
 * Tells whether an error has left a gap on the page, because it comes from a component's setup or template. After any other error the
 * page stays as it was. `place` is the framework's word for the source of the error, which differs between development and the build
 * for users.
 */
export const failedToDraw = (place: string): boolean => /^(setup|render) function$|#runtime-[01]$/.test(place)
