const SHOWN = 3

/** The first line of the prologue greets, the others are questions that may be asked. */
export function readPrologue(prologue?: string | null) {
  const [greeting = '', ...lines] = (prologue ?? '').split(/\r?\n/).filter((line) => line.trim())
  return { greeting, questions: lines.map((line) => line.replace('- ', '')) }
}

/** All of them while they are few, else some at random. */
export function drawQuestions(questions: string[]): string[] {
  if (questions.length <= SHOWN) return questions
  const left = [...questions]
  return Array.from({ length: SHOWN }, () => left.splice(Math.floor(Math.random() * left.length), 1)[0])
}
