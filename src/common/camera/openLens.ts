import type { Lens } from './cameraDevice'

/** Id of the main back lens. Empty until the app has opened this lens in place of the one that the web view had chosen. */
let mainLens = ''

/** Name of a back lens on Android, such as "camera2 0, facing back", where 0 is the number of the lens. */
const backLens = /(\d+), facing back/
/** Returns the number of an Android's back lens; undefined for front lenses and other phones. */
const backLensNumber = (stream: MediaStream) => backLens.exec(stream.getVideoTracks()[0].label)?.[1]

const stop = (stream: MediaStream) => stream.getTracks().forEach((track) => track.stop())

/**
 * Opens the front lens or the main back lens. On some Androids the web view itself would choose a wide back lens, or one that can't
 * focus: it lists the lenses from the last to the first, and opens the first back lens of this list. So the main lens, which has the
 * number 0, is the last back lens of the list. If `isWanted` returns false before the change to the main lens, returns the lens that
 * is already open.
 */
export async function openLens(lens: Lens, size: MediaTrackConstraints, isWanted: () => boolean): Promise<MediaStream> {
  const open = (which: MediaTrackConstraints) => navigator.mediaDevices.getUserMedia({ audio: false, video: { ...which, ...size } })
  if (lens === 'front') return open({ facingMode: 'user' })
  const openAny = () => open({ facingMode: { ideal: 'environment' } })
  if (mainLens) return open({ deviceId: { exact: mainLens } }).catch(openAny)

  const opened = await openAny()
  const id = Number(backLensNumber(opened)) > 0 && (await lastBackLens())
  if (!id || !isWanted()) return opened
  // Androids can't hold two lenses open.
  stop(opened)
  const main = await open({ deviceId: { exact: id } }).catch(() => undefined)
  if (!main) return openAny()
  mainLens = id
  return main
}

/** Returns the id of the last back lens in the web view's list; undefined if the web view hides names and ids. */
async function lastBackLens(): Promise<string | undefined> {
  const devices = await navigator.mediaDevices.enumerateDevices().catch(() => [])
  return devices.filter(({ label }) => backLens.test(label)).pop()?.deviceId
}
