/** A file that the user picked or shot. `path` can be uploaded, shown and read here; it lasts as long as the app runs. */
export interface PickedFile { path: string; name: string; size: number; type: string }
export interface ImageInfo { width: number; height: number; path: string; type: string }

/** Writes a data address, bare Base64 or a Blob to a temporary file and gives its path. */
export async function writeTempFile(_content: string | Blob, _name: string): Promise<string> { throw new Error('not built yet') }
export async function readFile(_path: string): Promise<Blob> { throw new Error('not built yet') }
export async function readFileAsDataUrl(_path: string): Promise<string> { throw new Error('not built yet') }
export async function imageInfo(_path: string): Promise<ImageInfo> { throw new Error('not built yet') }
export async function compressImage(_path: string, _options: { quality?: number; maxSide?: number } = {}): Promise<string> { throw new Error('not built yet') }
/** Documents and recordings; an empty list when the user cancels. Endings without the point: "pdf", "mp3". */
export async function chooseFiles(_options: { count?: number; endings?: string[] } = {}): Promise<PickedFile[]> { throw new Error('not built yet') }
export async function openDocument(_path: string, _name?: string): Promise<void> { throw new Error('not built yet') }
/** Keeps a file where the user finds it again (downloads, documents). */
export async function saveFile(_path: string, _name: string): Promise<void> { throw new Error('not built yet') }
