import { pageQuery } from '@/runtime'

/** The survey that a page is about: those who open it name its code differently. For the page's setup. */
export function surveyCodeOfPage(): string {
  const { surveyCode, code, key } = pageQuery()
  return surveyCode || code || key || ''
}
