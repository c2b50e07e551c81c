import type { App } from './support'

/** Returns a day of the open calendar. `month` is the month as the calendar writes it. */
export const calendarDay = (app: App, month: string, number: number) =>
  app.top.locator('.van-calendar__month', { hasText: month }).getByRole('gridcell', { name: new RegExp(`^${number}( 开始)?$`) })
