/** Files outside the app's own store: they outlive a clearing of it, and the app itself. Paths are absolute and folders end in "/". */
export const sharedFolder = {
  async exists(_path: string): Promise<boolean> { throw new Error('not built yet') },
  /** One level: its parent must exist. */
  async createFolder(_path: string): Promise<void> { throw new Error('not built yet') },
  async readText(_path: string): Promise<string> { throw new Error('not built yet') },
  /** Creates or replaces the file; its folder must exist. */
  async writeText(_path: string, _text: string): Promise<void> { throw new Error('not built yet') },
}
