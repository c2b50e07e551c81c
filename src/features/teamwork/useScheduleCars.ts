import { reactive } from 'vue'
import { openPopup } from '@/runtime'
import { blankCar } from './carUse'

/** Takes a car for a schedule and gives it back, each in a sheet of its own. `reload` brings the page up to date after it. */
export function useScheduleCars(reload: () => Promise<unknown>) {
  const car = reactive(blankCar())

  return {
    takeCar(scheduleCode: string, title?: string) {
      // The kilometres that were typed last are there again.
      Object.assign(car, { ...blankCar(), useKilometers: car.useKilometers })
      return openPopup(() => import('./use-car-popup.vue'), { scheduleCode, title, car, reload }, undefined)
    },
    /** `useKilometers`: those noted when the car was taken. */
    returnCar: (scheduleCode: string, plateCode?: string | null, useKilometers?: number | null) =>
      openPopup(() => import('./return-car-popup.vue'), { scheduleCode, plateCode, useKilometers, reload }, undefined),
  }
}
