export type Lens = 'back' | 'front'

export interface Photo {
  path: string
  /** A small copy for the strip; without one the photo itself is shown. */
  thumbnail?: string
  /** Written in its final quality: compressing it again would only blur the watermark. */
  isFinal?: boolean
}

/** A point of the picture as fractions of its width and height. */
export interface FocusPoint {
  x: number
  y: number
}

/** A camera that draws its live picture into an element of the page. `Mark` is what it writes onto its photos. */
export interface CameraDevice<Mark> {
  /** Starts the live picture, or starts it anew with other settings. Rejects when the phone gives no picture. */
  open(view: HTMLElement, settings: { lens: Lens; sizeLevel: number; flash: boolean }): Promise<void>
  /** The light goes out and the camera is free for others; `open` brings both back. */
  close(): void
  /** Resolves when the next photo will carry the mark. */
  setWatermark(mark: Mark): Promise<void>
  /** Null: the camera gave up without a photo. */
  shoot(): Promise<Photo | null>
  setFlash(on: boolean): void
  /** The largest zoom of the open lens; 1: it can't zoom. */
  maxZoom(): number
  setZoom(zoom: number): void
  focus(point: FocusPoint): void
  /** Called when the camera fails on its own account, between or during shots; the reason may be empty. */
  onFailure?: (reason: string) => void
  /** Called when the live picture has ended, for instance because another app took the camera. */
  onLost?: () => void
}

/** Draws a mark onto a picture of any size. */
export type PaintMark = (context: CanvasRenderingContext2D, width: number, height: number) => void
/** Loads what a mark needs (a logo) and gives its painter. */
export type PrepareMark<Mark> = (mark: Mark) => Promise<PaintMark> | PaintMark
