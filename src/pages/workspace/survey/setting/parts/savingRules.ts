/** Shared options for the saves of all tabs. `lacking` returns the reason why a form can't be saved yet. */
export const savingRules = <Form>(lacking: (form: Form) => string | undefined) => ({
  right: ['wj', 'update'] as [code: string, funcCode: string],
  busy: '保存中',
  done: '保存成功',
  check: lacking,
})
