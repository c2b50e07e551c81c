/** Returns the chosen values as a list, also if the choice is a single value. */
export const chosenValues = (choice: unknown): unknown[] => (Array.isArray(choice) ? choice : choice === undefined ? [] : [choice])

/** Returns the choice after a tap on a value. A second tap removes the value. */
export function tapChoice(choice: unknown, value: unknown, several = false): unknown {
  const chosen = chosenValues(choice)
  const others = chosen.filter((other) => other !== value)
  const isOn = others.length < chosen.length
  if (!several) return isOn ? undefined : value
  return isOn ? others : [...others, value]
}
