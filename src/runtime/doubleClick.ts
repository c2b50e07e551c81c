import { topPage } from './stack'

/**
 * Drops the second click of a double click if the first click has opened or closed a page or a sheet: the second click was meant
 * for the old page.
 */
export function keepDoubleClicksApart(): void {
  const layerOnTop = () => {
    const page = topPage()
    return page?.overlays[page.overlays.length - 1] ?? page
  }
  let clicked: ReturnType<typeof layerOnTop>
  window.addEventListener(
    'click',
    (event) => {
      if (event.detail > 1 && clicked !== layerOnTop()) {
        event.stopImmediatePropagation()
        event.preventDefault()
      }
      if (event.detail <= 1) clicked = layerOnTop()
    },
    { capture: true },
  )
}
