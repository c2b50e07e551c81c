import { hasLocalStore } from '@/features/inspection/localStore'
import { preparePages } from '@/runtime'

/** Loads the scripts for recording houses and opens the phone's database, while there is still a network. */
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
