import type { App } from './support'

/** A day of the open calendar, by its month as written there. */
export const calendarDay = (app: App, month: string, number: number) =>
  app.top.locator('.van-calendar__month', { hasText: month }).getByRole('gridcell', { name: new RegExp(`^${number}( 开始)?$`) })
