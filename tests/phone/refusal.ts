/** Error that a plugin sends with `call.reject(message, code)`. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code?: string,
  ) {
    super(message)
  }
}
