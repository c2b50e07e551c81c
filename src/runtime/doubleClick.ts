import { topPage } from './stack'

/**
 * The second click of a double click belongs to what the first one has left: neither a page nor a sheet that has
 * just opened gets it.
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
