import type { PageBelow } from '@/runtime'

const folder = '/pages/workspace/survey/server/offline'

/** Page to which a finished visit returns: the card of its household, below all pages that were filled in at the door. */
export const participantCard = (surveyCode: string, participantCode: string, custCode: string): PageBelow => ({
  page: `${folder}/participant/detail`,
  values: { code: surveyCode, participantCode, custCode },
  passing: [`${folder}/visit/confirm`, `${folder}/visit/answer`, `${folder}/visit/index`],
})
