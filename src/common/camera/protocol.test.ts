/*
 * Checks how the camera page exchanges values with other pages and with the store: the request and
 * the point texts are read into checked forms, photos go out through the store and an event, and
 * two settings fall back to defaults. The tests share one store, which has to be emptied between
 * them.
 */
import { beforeEach, expect, test } from 'vitest'
import { clearStorage, events, getStorage, setStorage } from '@/runtime'
import { handBackPhotos, parseCameraContext, readCameraRequest, readResolution, readSaveToAlbum, takePointInfo } from './protocol'

const screen = { windowWidth: 390 }
beforeEach(clearStorage)

test('an address without values opens the camera of inspections for any number of photos', () => {
  expect(readCameraRequest({}, screen)).toEqual({
    type: 'eval',
    caller: { type: '', sessionId: '' },
    context: {},
    watermarkEnabled: true,
    single: false,
    limit: null,
    width: 390,
  })
})

// An unreadable count such as "abc" becomes 0, so no photo is accepted, whereas an empty count
// means no limit.
test.each([
  [{ maxCount: '3' }, { limit: 3 }],
  [{ maxCount: '0' }, { limit: 0 }],
  [{ maxCount: 'abc' }, { limit: 0 }],
  [{ maxCount: '' }, { limit: null }],
  [{ single: 'true' }, { single: true }],
  [{ single: 'false' }, { single: false }],
  [{ watermarkEnabled: '0' }, { watermarkEnabled: false }],
  [{ watermarkEnabled: '1' }, { watermarkEnabled: true }],
  [{ width: 'wide' }, { width: 390 }],
])('reads %j', (query, expected) => {
  expect(readCameraRequest(query, screen)).toMatchObject(expected)
})

// The text is parsed before any decoding is tried, so "50%25" keeps its percent code instead of
// turning into "50%".
test.each([
  ['{"assignCode":"50%25"}', { assignCode: '50%25' }],
  [encodeURIComponent('{"source":"eval"}'), { source: 'eval' }],
  ['[1]', {}],
  ['%7B', {}],
  ['', {}],
])('context %j', (text, context) => {
  expect(parseCameraContext(text)).toEqual(context)
})

test('photos are handed back in the order of the shots, with the context unless all its values are empty', () => {
  const heard: unknown[] = []
  events.on('camera:imageList', (answer) => heard.push(answer))
  const request = (context: Record<string, string>) =>
    readCameraRequest({ type: 'car', sessionId: 's1', context: JSON.stringify(context) }, screen)

  handBackPhotos(request({ source: '' }), ['a', 'b'])
  expect(JSON.parse(getStorage('CAMERA_IMAGE_LIST'))).toEqual(['a', 'b'])
  expect(heard).toEqual([
    {
      type: 'car',
      sessionId: 's1',
      file: [
        { url: 'a', type: 'image' },
        { url: 'b', type: 'image' },
      ],
    },
  ])

  // One filled value is enough for the context to be stored, and the empty pointCode then stays in
  // it.
  handBackPhotos(request({ source: 'eval', pointCode: '' }), ['a'])
  expect(JSON.parse(getStorage('CAMERA_IMAGE_LIST'))).toEqual({ context: { source: 'eval', pointCode: '' }, images: ['a'] })
})

// Reading removes the stored texts, even unreadable ones, so the second call finds nothing.
test.each([
  ['{"pointName":"北门"}', { pointName: '北门' }],
  ['{"pointName"', {}],
  ['', {}],
])('the point texts %j are used for one session only', (stored, expected) => {
  setStorage('CAMERA_MWTERMARK_POINTINFO', stored)
  expect(takePointInfo()).toEqual(expected)
  expect(takePointInfo()).toEqual({})
})

// Valid indexes run from 0 to 4; other values give 3, and the text "2" is written back as the
// number 2.
test.each([
  ['', 3],
  ['7', 3],
  [-1, 3],
  ['2', 2],
  [0, 0],
  [4, 4],
])('the stored resolution %j is %i, and stored as a number', (stored, index) => {
  setStorage('cameraResolution', stored)
  expect([readResolution(), getStorage('cameraResolution')]).toEqual([index, index])
})

// With nothing stored, the first read also writes the default 1.
test('photos are saved to the album unless the user has turned this off', () => {
  expect([readSaveToAlbum(), getStorage('cameraSaveToAlbum')]).toEqual([true, 1])
  setStorage('cameraSaveToAlbum', 0)
  expect(readSaveToAlbum()).toBe(false)
})
