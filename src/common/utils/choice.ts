/** The values chosen, whether the choice is one value or a list. */
export const chosenValues = (choice: unknown): unknown[] => (Array.isArray(choice) ? choice : choice === undefined ? [] : [choice])

/** A second tap takes a choice back. */
export function tapChoice(choice: unknown, value: unknown, several = false): unknown {
  const chosen = chosenValues(choice)
  const others = chosen.filter((other) => other !== value)
  const isOn = others.length < chosen.length
  if (!several) return isOn ? undefined : value
  return isOn ? others : [...others, value]
}
