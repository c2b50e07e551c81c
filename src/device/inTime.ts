/** Returns the answer, or rejects and calls `giveUp` if the answer takes longer than `timeout` ms. */
export async function inTime<Answer>(answer: Promise<Answer>, timeout: number, giveUp?: () => void): Promise<Answer> {
  let timer: ReturnType<typeof setTimeout> | undefined
  const tooLate = new Promise<never>((_resolve, reject) => {
    timer = setTimeout(() => {
      reject(new Error('timeout'))
      giveUp?.()
    }, timeout)
  })
  try {
    return await Promise.race([answer, tooLate])
  } finally {
    clearTimeout(timer)
  }
}
