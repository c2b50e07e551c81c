/** Runs a function after the browser has drawn all changes made so far. */
export const afterFrame = (run: () => unknown): void => void requestAnimationFrame(() => setTimeout(run))
