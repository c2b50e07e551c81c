// The build calls `fetchFirst` in place of `import()` (scripts/vite/patientScripts.ts). If an import fails, some browsers
// don't request the script again until the app is reloaded. So each script is fetched first, and imported once it has arrived.

const TRIES = 3
const PAUSE_MS = 300
/** Time without new data after which a file is requested again. */
const PATIENCE_MS = 10_000

const coming = new Map<string, Promise<void>>()
let isOutdated = false

export async function fetchFirst<Module>(importPart: () => Promise<Module>, files: string[] = []): Promise<Module> {
  await Promise.all(files.map(bring))
  return importPart()
}

function bring(file: string): Promise<void> {
  const known = coming.get(file)
  if (known) return known
  const address = import.meta.env.BASE_URL + file
  const arrival = retry(async () => {
    await fetchFile(address)
    if (file.endsWith('.css')) await addStyles(address)
  })
  coming.set(file, arrival)
  arrival.catch(() => coming.delete(file))
  return arrival
}

async function retry(attempt: () => Promise<void>): Promise<void> {
  for (let tries = 1; ; tries++) {
    try {
      return await attempt()
    } catch (failure) {
      if (tries === TRIES || isOutdated) throw failure
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS * tries))
    }
  }
}

/**
 * Fetches a file into the browser's cache, where the import finds it. If no new data arrives for a while, the request is cancelled: no
 * other page can open while the file is awaited. Old web views can't cancel a request.
 */
async function fetchFile(address: string): Promise<void> {
  const ending = 'AbortController' in window ? new AbortController() : undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  const waitOn = () => {
    clearTimeout(timer)
    timer = setTimeout(() => ending?.abort(), PATIENCE_MS)
  }
  waitOn()
  try {
    const answer = await fetch(address, { signal: ending?.signal })
    if (answer.status === 404) offerNewVersion()
    if (!answer.ok) throw new Error(`${address}: ${answer.status}`)
    const parts = answer.body!.getReader()
    do waitOn()
    while (!(await parts.read()).done)
  } finally {
    clearTimeout(timer)
  }
}

function addStyles(address: string): Promise<void> {
  if (document.querySelector(`link[rel=stylesheet][href="${address}"]`)) return Promise.resolve()
  return new Promise((resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: address })
    link.onload = () => resolve()
    link.onerror = () => {
      link.remove()
      reject(new Error(`${address} didn't come`))
    }
    document.head.appendChild(link)
  })
}

/**
 * Offers to reload the app, because a newer version has replaced its files. The browser's own dialog asks: the script of the app's
 * dialog may be missing, too.
 */
function offerNewVersion(): void {
  if (isOutdated) return
  isOutdated = true
  if (confirm('应用已更新，重新加载后才能继续使用')) location.reload()
  // A page may lack several files at once: the user is asked only once for all of them.
  else setTimeout(() => (isOutdated = false), 1000)
}
