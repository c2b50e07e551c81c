const SHOWN = 3

/** Splits the adviser's prologue: the first line is a greeting, the other lines are suggested questions. */
export function readPrologue(prologue?: string | null) {
  const [greeting = '', ...lines] = (prologue ?? '').split(/\r?\n/).filter((line) => line.trim())
  return { greeting, questions: lines.map((line) => line.replace('- ', '')) }
}

/** Returns up to three questions, chosen at random. */
export function drawQuestions(questions: string[]): string[] {
  if (questions.length <= SHOWN) return questions
  const left = [...questions]
  return Array.from({ length: SHOWN }, () => left.splice(Math.floor(Math.random() * left.length), 1)[0])
}
