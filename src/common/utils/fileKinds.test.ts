import { expect, test } from 'vitest'
import { isPicture, partPictures } from './fileKinds'

test('attachments are split by the ending of their address, in any letter case', () => {
  const [photo, document, nameless] = ['https://x/a.JPG', 'https://x/b.jpg.pdf', 'https://x/c'].map((url) => ({ url }))
  expect(partPictures([photo!, document!, nameless!])).toEqual({ images: [photo], files: [document, nameless] })
  expect(partPictures(null)).toEqual({ images: [], files: [] })
  expect(isPicture('b.jpg.pdf', { anywhere: true })).toBe(true)
  expect(isPicture('a.webp', { endings: ['webp'] })).toBe(true)
})
