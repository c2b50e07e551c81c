/** Runs once the browser has drawn what has changed by now. */
export const afterFrame = (run: () => unknown): void => void requestAnimationFrame(() => setTimeout(run))
