export type Lens = 'back' | 'front'

export interface Photo {
  path: string
  /** Small copy for the strip of photos. Without a copy the photo itself is shown. */
  thumbnail?: string
  /** The photo has its final quality: another compression would only blur the watermark. */
  isFinal?: boolean
}

/** A point of the picture as fractions of its width and height. */
export interface FocusPoint {
  x: number
  y: number
}

/** A camera that draws its live picture into an element of the page. `Mark` is the data of the watermark on its photos. */
export interface CameraDevice<Mark> {
  /** Starts the live picture, or starts it anew with other settings. Rejects or calls `onFailure` if the phone gives no picture. */
  open(view: HTMLElement, settings: { lens: Lens; sizeLevel: number; flash: boolean }): Promise<void>
  /** Ends the live picture, turns the light off, and frees the camera for other apps. */
  close(): void
  /** Resolves when the next photo will carry the mark. */
  setWatermark(mark: Mark): Promise<void>
  /** Takes a photo. Returns null if the camera gave up. */
  shoot(): Promise<Photo | null>
  setFlash(on: boolean): void
  /** Returns the largest zoom. This may be above 1 even if the lens can't zoom: the camera then enlarges the picture. */
  maxZoom(): number
  setZoom(zoom: number): void
  focus(point: FocusPoint): void
  /** Called when the camera itself reports a failure, during or between shots. The reason may be empty. */
  onFailure?: (reason: string) => void
  /** Called when the live picture has ended, for instance because another app took the camera. */
  onLost?: () => void
}

/** Draws a mark onto a picture of any size. */
export type PaintMark = (context: CanvasRenderingContext2D, width: number, height: number) => void
/** Returns the function that paints a mark. Loads the logo first if the mark has a logo. */
export type PrepareMark<Mark> = (mark: Mark) => Promise<PaintMark> | PaintMark
