import dayjs from 'dayjs'

/** Returns the date, time and weekday for a photo, all of the same moment. */
export function clockTexts(moment: Date) {
  return {
    date: dayjs(moment).format('YYYY-MM-DD'),
    time: dayjs(moment).format('HH:mm'),
    week: `星期${'日一二三四五六'[moment.getDay()]}`,
  }
}
