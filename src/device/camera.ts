import type { PickedFile } from './files'

export type ImageSizeType = 'original' | 'compressed'

/** Rejects with {errMsg: "chooseImage:fail cancel"} when the user takes no photo. */
export async function shootWithSystemCamera(_options: { count?: number; sizeType?: ImageSizeType[] } = {}): Promise<PickedFile[]> { throw new Error('not built yet') }
