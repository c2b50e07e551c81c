import { pageQuery } from '@/runtime'

/** Returns the code of the survey that a page shows. Other pages pass this code under different names. Call in a setup. */
export function surveyCodeOfPage(): string {
  const { surveyCode, code, key } = pageQuery()
  return surveyCode || code || key || ''
}
