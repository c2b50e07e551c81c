import { openPopup } from '@/runtime'

/** Opens the sheets in which the user takes a car for a schedule and gives it back. `reload` updates the page afterwards. */
export function useScheduleCars(reload: () => Promise<unknown>) {
  return {
    takeCar: (scheduleCode: string, title?: string) =>
      openPopup(() => import('./use-car-popup.vue'), { scheduleCode, title, reload }, undefined),
    /** `useKilometers`: kilometres noted when the car was taken. */
    returnCar: (scheduleCode: string, plateCode?: string | null, useKilometers?: number | null) =>
      openPopup(() => import('./return-car-popup.vue'), { scheduleCode, plateCode, useKilometers, reload }, undefined),
  }
}
