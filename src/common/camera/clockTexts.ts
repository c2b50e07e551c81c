import dayjs from 'dayjs'

/** Date, time and weekday as a photo shows them, all of one reading of the clock. */
export function clockTexts(moment: Date) {
  return {
    date: dayjs(moment).format('YYYY-MM-DD'),
    time: dayjs(moment).format('HH:mm'),
    week: `星期${'日一二三四五六'[moment.getDay()]}`,
  }
}
