import { requestPermission } from '@/device/permissions'
import { sharedFolder } from '@/device/sharedFolder'

const folder = '/storage/emulated/0/BrindleConfig/'
const permissions = 'android.permission.WRITE_EXTERNAL_STORAGE,android.permission.READ_EXTERNAL_STORAGE'

/** Keeps JSON files on a PDA terminal. They outlive the app's own store, which every start on a terminal clears. */
export const deviceConfigStore = {
  async storage(fileName: string, data: unknown): Promise<void> {
    await deviceConfigStore.checkAndRequestPermission()
    await told('确保目录存在失败:', deviceConfigStore.ensureDirectory(folder))
    await deviceConfigStore.writeFile(folder + fileName, data)
  },

  /** Replaces the content of a file, or creates the file. */
  async writeFile(path: string, data: unknown): Promise<void> {
    const failed = (await sharedFolder.exists(path)) ? '文件写入失败:' : '创建文件失败:'
    await told(failed, sharedFolder.writeText(path, JSON.stringify(data)))
  },

  async read(fileName: string): Promise<string> {
    await deviceConfigStore.checkAndRequestPermission()
    if (!(await sharedFolder.exists(folder + fileName))) {
      // A missing file is normal at the first start of a terminal.
      console.info('文件不存在:', fileName)
      throw new Error(`No file ${fileName}`)
    }
    return told('文件读取失败:', sharedFolder.readText(folder + fileName))
  },

  /** Creates the missing levels of a folder, one after the other. */
  async ensureDirectory(path: string): Promise<void> {
    if (await sharedFolder.exists(path)) return
    let walked = '/'
    for (const level of path.split('/').filter(Boolean)) {
      walked += `${level}/`
      if (!(await sharedFolder.exists(walked))) await told('创建目录失败:', sharedFolder.createFolder(walked))
    }
  },

  async checkAndRequestPermission(): Promise<void> {
    if ((await requestPermission(permissions)) === 1) return console.info('权限已授权')
    console.error('以下权限被拒绝:', permissions)
    throw new Error('存储权限被拒绝，请手动开启权限')
  },
}

async function told<T>(failed: string, step: Promise<T>): Promise<T> {
  try {
    return await step
  } catch (error) {
    console.error(failed, error instanceof Error ? error.message : error)
    throw error
  }
}
