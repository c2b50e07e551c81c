import { pageQuery } from '@/runtime'

/** Returns the code of the survey that a page shows. The pages that open this page name the code differently. Call in a setup. */
export function surveyCodeOfPage(): string {
  const { surveyCode, code, key } = pageQuery()
  return surveyCode || code || key || ''
}
