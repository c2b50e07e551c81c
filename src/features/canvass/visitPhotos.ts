import type { VisitRecord } from '@/common/api/pollElectors'

/** Returns the photos of the answer sheet. Older visits have a photo of the ballot instead. */
export function getVisitAnswerImages({ answerImages, voteImage }: VisitRecord): string[] {
  const images = (Array.isArray(answerImages) ? answerImages : [answerImages]).filter((image): image is string => !!image)
  return images.length || !voteImage ? images : [voteImage]
}
