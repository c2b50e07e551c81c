import type { VisitRecord } from '@/common/api/pollElectors'

/** The photos of the answer sheet; older visits have one of the ballot in their place. */
export function getVisitAnswerImages({ answerImages, voteImage }: VisitRecord): string[] {
  const images = (Array.isArray(answerImages) ? answerImages : [answerImages]).filter((image): image is string => !!image)
  return images.length || !voteImage ? images : [voteImage]
}
