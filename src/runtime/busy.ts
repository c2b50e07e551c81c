import { type BusyCall, pageInSetup } from './page'
import { livingPages, topPage } from './stack'

export interface Busy {
  end(): void
  say(text: string): void
}

/** Lies over the page until the last of its callers has ended, or the page goes. */
export function busy(text = '加载中', { mask = true }: { mask?: boolean } = {}): Busy {
  const page = pageInSetup() ?? topPage()
  let call: BusyCall = { text, mask }
  page?.busyCalls.push(call)
  const place = () => page?.busyCalls.indexOf(call) ?? -1
  return {
    end() {
      if (place() >= 0) page!.busyCalls.splice(place(), 1)
    },
    say(newText) {
      const position = place()
      call = { text: newText, mask }
      if (position >= 0) page!.busyCalls.splice(position, 1, call)
    },
  }
}

export async function withBusy<Result>(text: string, work: () => Promise<Result>): Promise<Result> {
  const overlay = busy(text)
  try {
    return await work()
  } finally {
    overlay.end()
  }
}

export function endAllBusy(): void {
  livingPages.value.forEach((page) => page.busyCalls.splice(0))
}
