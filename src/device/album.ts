import type { ImageSizeType } from './camera'
import type { PickedFile } from './files'

/** Rejects with {errMsg: "chooseImage:fail cancel"} when the user chooses nothing. */
export async function chooseFromAlbumFiles(_options: { count?: number; sizeType?: ImageSizeType[]; mediaType?: 'image' | 'video' | 'mix' } = {}): Promise<PickedFile[]> { throw new Error('not built yet') }
export async function saveToAlbum(_path: string): Promise<void> { throw new Error('not built yet') }
