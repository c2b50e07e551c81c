import { settings } from '@/config/settings'
import { ask, getStorage, setStorage, toast } from '@/runtime'
import { shellPlugins } from './bridge'

const newer = 2
/** Key in the store: the user has put the update off for this run. */
const putOff = 'app_update_close'

/** Returns `code` 1 if the phone's app store has a newer version. Rejects with an empty message if the store can't be asked. */
export async function findNewVersion(): Promise<{ code: number }> {
  const { AppUpdate } = await shellPlugins()
  const { updateAvailability } = await AppUpdate.getAppUpdateInfo({ country: 'cn' }).catch((failure) => {
    console.warn('[upgrade]', failure)
    throw new Error()
  })
  return { code: updateAvailability === newer ? 1 : 0 }
}

export async function offerNewVersion(forced: boolean): Promise<{ code: number }> {
  const answer = await findNewVersion()
  if (answer.code && (forced || !getStorage(putOff))) void offer()
  return answer
}

async function offer(): Promise<void> {
  const answer = await ask({ title: '发现新版本', content: '是否前往应用商店更新？', confirmText: '立即更新', cancelText: '暂不更新' })
  if (answer !== 'confirm') return void setStorage(putOff, 1)
  const { AppUpdate } = await shellPlugins()
  await AppUpdate.openAppStore({ appId: settings.appStoreId || undefined }).catch((failure) => {
    console.warn('[upgrade]', failure)
    void toast('打开应用商店失败')
  })
}
