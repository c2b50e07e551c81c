import { appRegistry } from '@/common/apps/appRegistry'

export interface HomeWidget {
  /** Key of the component that draws the card. */
  name: string
}

/** Returns the cards in the server's order. Codes that this version of the app doesn't know are left out. */
export function widgetsOf(codes: { code: string }[] | null | undefined): HomeWidget[] {
  return (codes ?? []).reduce<HomeWidget[]>((found, { code }) => {
    const [appCode, widgetCode] = code.split('.')
    const widget = appRegistry[appCode]?.comp?.find((entry) => entry.code === widgetCode)
    return widget ? [...found, { name: widget.compName }] : found
  }, [])
}
