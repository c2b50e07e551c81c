/** What a plugin's `call.reject(message, code)` sends. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code?: string,
  ) {
    super(message)
  }
}
