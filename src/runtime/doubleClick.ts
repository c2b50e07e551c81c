import { type Page } from './page'
import { topPage } from './stack'

/** The second click of a double click belongs to the page that the first one has left: the new page never gets it. */
export function keepDoubleClicksApart(): void {
  let clicked: Page | undefined
  window.addEventListener('click', (event) => {
    if (event.detail > 1 && clicked !== topPage()) {
      event.stopImmediatePropagation()
      event.preventDefault()
    }
    if (event.detail <= 1) clicked = topPage()
  }, { capture: true })
}
