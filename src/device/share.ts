/** All go to a WeChat chat and reject with {errCode?, errMsg}. */
export async function shareImage(_imageUrl: string): Promise<void> { throw new Error('not built yet') }
export async function sharePage(_page: { title: string; summary?: string; href: string; imageUrl?: string }): Promise<void> { throw new Error('not built yet') }
export async function shareText(_text: string): Promise<void> { throw new Error('not built yet') }
/** A card that opens a page of a mini program. */
export async function shareCard(_card: { title: string; summary?: string; imageUrl?: string; miniProgram: { id: string; path: string; type?: number; webUrl?: string } }): Promise<void> { throw new Error('not built yet') }
