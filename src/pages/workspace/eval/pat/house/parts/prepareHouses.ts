import { hasLocalStore } from '@/features/inspection/localStore'
import { preparePages } from '@/runtime'

/** Houses are recorded where there is no network: the scripts for that have to be there by then, and the phone's own store is open. */
export function prepareHouses(): void {
  void hasLocalStore()
  void preparePages([
    '/pages/workspace/eval/pat/house/preIndex',
    '/pages/workspace/eval/pat/house/offline/offlineHouseSubjectListPage',
    '/pages/workspace/eval/pat/house/offline/offlineHouseDetail',
    '/pages/workspace/eval/pat/house/offline/offlineHousePatPage',
    '/pages/workspace/eval/pat/house/upload/uploadHouseSubjectListPage',
    '/pages/workspace/eval/pat/house/upload/uploadHouseDetail',
  ])
}
