import { computed, ref, shallowRef } from 'vue'
import type { PickedImage } from '@/common/photos/pickPhotos'
import { isLocalFilePath, normalizeImageList, type UploadItem } from '@/common/utils/imageTools'
import { samePerson } from '@/common/utils/session'
import { toast } from '@/runtime'
import { createJob, findJob, forgetJob, isUnderWay, keepPhoto, uploadPhoto, type PhotoFailure, type PhotoJob } from './photoJob'

export interface FailedPhoto {
  file: PickedImage
  reason: PhotoFailure | 'over-limit'
}

interface PhotoQueueSettings {
  /** Maximum number of photos in the list. */
  limit(): number
  /** False: photos are kept on this phone instead of being uploaded. */
  online(): boolean
  /** Keeps photos on this phone if their upload gets lost. The form uploads kept photos with its save. */
  keepsLost?(): boolean
  folder(): string
  /** Type for entries whose own type is neither "image" nor "video". */
  type?(): string
}

interface PhotoQueueReports {
  uploading(list: UploadItem[]): void
  /** All uploads have ended. The list has public addresses, and addresses of photos that are kept on this phone until they are uploaded. */
  ok(list: UploadItem[]): void
  error(failure: FailedPhoto & { failedList: FailedPhoto[] }): void
}

interface Entry {
  item: UploadItem
  job?: PhotoJob
  /** The picked file, until `ok` is reported. */
  picked?: PickedImage
  /**
   * The page's own list has contained this photo. If a later list of the page lacks the photo and has no new photos, the page has
   * removed the photo.
   */
  seen?: boolean
}

export type PhotoQueue = ReturnType<typeof createPhotoQueue>

const fullText = '已达到照片数量上限'

/** Manages the photos of a form field: takes picked photos, uploads them one after the other, and reports the list to the page. */
export function createPhotoQueue(settings: PhotoQueueSettings, reports: PhotoQueueReports) {
  const entries = shallowRef<Entry[]>([])
  const list = computed(() => entries.value.map(({ item }) => item))
  const busy = ref(false)
  let followed: UploadItem[] = []
  let failures: FailedPhoto[] = []
  /**
   * Addresses of photos that the user has removed since the last report `ok` to the page. The page's list may still contain these
   * photos.
   */
  const removed = new Set<string>()
  /** An upload has ended while no field showed its photo, so the page's list still has the photo's address on this phone. */
  let hasUnreported = false
  let gone = false
  const stillHere = samePerson()

  const freePlaces = () => Math.max(0, settings.limit() - entries.value.length)

  function add(files: PickedImage[]) {
    if (!files.length) return
    const taken = files.slice(0, freePlaces())
    const failedList = taken.length ? failures : []
    files.slice(taken.length).forEach((file) => refuse({ file, reason: 'over-limit' }, failedList))
    if (!taken.length) return void toast(fullText)
    entries.value = [...entries.value, ...taken.map(waitingEntry)]
    report('uploading')
    void run()
  }

  function waitingEntry(file: PickedImage): Entry {
    const item: UploadItem = { ...file, path: file.path ?? file.url, status: 'uploading', message: '上传中' }
    return { item, job: createJob(() => store(file), file.url), picked: file }
  }

  /**
   * An upload of the present run has timed out. The run's other photos are kept on this phone at once, if they may, because the next
   * upload would probably take as long.
   */
  let hasTimedOut = false
  async function store(file: PickedImage) {
    const keepsLost = settings.keepsLost?.()
    if (!settings.online()) return keepPhoto(file)
    const kept = keepsLost && hasTimedOut && (await keepPhoto(file))
    // A photo that can't be kept, for instance because the phone is full, is uploaded all the same.
    if (typeof kept === 'object') return kept
    return uploadPhoto(file, settings.folder(), stillHere, keepsLost, () => (hasTimedOut = true))
  }

  async function run() {
    if (busy.value) return
    busy.value = true
    hasTimedOut = false
    for (let job = nextJob(); job; job = nextJob()) {
      await job.run()
      settle(job)
    }
    busy.value = false
    finish()
  }

  const nextJob = () => entries.value.find(({ job }) => job)?.job

  function settle(job: PhotoJob) {
    const entry = entries.value.find((other) => other.job === job)
    if (!entry) return
    entry.job = undefined
    if (job.result && typeof job.result === 'object') {
      entry.item = { ...entry.item, ...job.result }
      entries.value = [...entries.value]
    } else {
      entries.value = entries.value.filter((other) => other !== entry)
      if (job.result) refuse({ file: entry.picked ?? entry.item, reason: job.result })
    }
  }

  function finish() {
    const overLimit = failures.some(({ reason }) => reason === 'over-limit')
    if (!gone && failures.length) void toast(overLimit ? fullText : '图片上传错误，请重新上传')
    failures = []
    if (gone) return
    entries.value.forEach(({ item }) => forgetJob(item.path))
    entries.value = normalizeImageList(list.value, 'offline').map((item) => ({ item }))
    removed.clear()
    report('ok')
  }

  function refuse(failure: FailedPhoto, failedList = failures) {
    failedList.push(failure)
    if (!gone) reports.error({ ...failure, failedList: [...failedList] })
  }

  function report(event: 'uploading' | 'ok') {
    if (gone) return
    const told = event === 'ok' ? list.value.filter(({ url }) => !isLocalFilePath(url)) : list.value
    reports[event](told.map((item) => ({ ...item })))
  }

  function drop(unwanted: (entry: Entry) => boolean) {
    entries.value.filter(unwanted).forEach(({ job }) => job?.remove())
    entries.value = entries.value.filter((entry) => !unwanted(entry))
  }

  /**
   * Updates the photos by the list that the page passes in. This may be an old list, which the queue itself reported earlier. So an
   * outdated entry changes neither the address nor the upload of its photo.
   */
  function follow(given: unknown) {
    const items: UploadItem[] = Array.isArray(given) ? given.filter((item) => item && typeof item === 'object') : []
    if (items.length === followed.length && items.every((item, position) => sameFields(item, followed[position]))) return
    followed = items.map((item) => ({ ...item }))
    const left = [...entries.value]
    hasUnreported = false
    const next = items.map((item) => takeOver({ ...item }, left)).filter((entry): entry is Entry => !!entry)
    // Picked photos that the list lacks stay if the page hasn't seen them yet. They also stay if the list has new photos: such a list
    // doesn't contain the latest picks yet. All other missing photos were removed by the page.
    const hasOthers = next.some((entry) => !entries.value.includes(entry))
    const staying = left.filter(({ picked, seen }) => picked && (hasOthers || !seen))
    left.filter((entry) => !staying.includes(entry)).forEach(({ job }) => job?.remove())
    entries.value = [...next, ...staying]
    if (next.some(({ job }) => job)) void run()
    // Reports a moment later: the page can't receive the report before it has set up this field.
    else if (hasUnreported) void Promise.resolve().then(() => busy.value || finish())
  }

  function takeOver(item: UploadItem, left: Entry[]): Entry | undefined {
    const position = left.findIndex(({ item: { url, path } }) => item.url && (item.url === url || item.url === path))
    if (position >= 0) {
      const known = left.splice(position, 1)[0]
      known.seen = true
      if (!known.job && item.url === known.item.url) known.item = withDefaults({ ...known.item, ...item })
      return known
    }
    if (removed.has(item.url)) return undefined
    const job = findJob(item.url)
    if (!job) return { item: withDefaults(item) }
    if (isUnderWay(job)) return { item, job, picked: item, seen: true }
    if (job.state === 'ended') hasUnreported = true
    if (typeof job.result === 'string') failures.push({ file: item, reason: job.result })
    return typeof job.result === 'object' ? { item: { ...item, ...job.result } } : undefined
  }

  function withDefaults(item: UploadItem): UploadItem {
    const type = ['image', 'video'].includes(item.type ?? '') ? item.type : settings.type?.() || 'image'
    return { ...item, status: item.status || 'success', type }
  }

  return {
    list,
    busy,
    freePlaces,
    add,
    follow,
    /** Removes a photo that the user has deleted, and reports the remaining photos to the page. */
    remove(position: number) {
      const entry = entries.value[position]
      if (!entry) return
      drop((other) => other === entry)
      if (busy.value) removed.add(entry.item.url)
      report(busy.value ? 'uploading' : 'ok')
    },
    deleteFile(url: string) {
      followed = []
      drop(({ item }) => item.url === url)
    },
    clearFiles() {
      followed = []
      drop(() => true)
    },
    /** Ends all reports and toasts, as the list is no longer shown. Its uploads go on. */
    leave() {
      gone = true
    },
  }
}

function sameFields(one: UploadItem, other: UploadItem): boolean {
  const fields = Object.keys(one) as (keyof UploadItem)[]
  return fields.length === Object.keys(other).length && fields.every((field) => one[field] === other[field])
}
