import { openPopup } from '@/runtime'

/** Takes a car for a schedule and gives it back, each in a sheet of its own. `reload` brings the page up to date after it. */
export function useScheduleCars(reload: () => Promise<unknown>) {
  return {
    takeCar: (scheduleCode: string, title?: string) =>
      openPopup(() => import('./use-car-popup.vue'), { scheduleCode, title, reload }, undefined),
    /** `useKilometers`: those noted when the car was taken. */
    returnCar: (scheduleCode: string, plateCode?: string | null, useKilometers?: number | null) =>
      openPopup(() => import('./return-car-popup.vue'), { scheduleCode, plateCode, useKilometers, reload }, undefined),
  }
}
