/*
 * Adds lifts to an inspection place and tells them apart by device code. One picture serves as
 * both photos of the form.
 */
import { inspectionPlaces } from '../../../../backend/records/inspection/places'
import LiftForm from '@/pages/workspace/eval/pat/lift/editLiftPage.vue'
import { creates } from '../../creates'
import { realPage } from '../../realPage'

const photo = 'http://a/1.png'

export default creates({
  ...realPage(LiftForm, { changes: /elevator\/(create|update)$/, query: { type: 'add', code: 'DY0301', key: 'XC3001' } }),
  records: inspectionPlaces,
  // A place can be without a device and then gives undefined.
  textOf: ({ device }) => device?.deviceCode,
  // Replaces the pictures but not the device code, so the lift is still recognized.
  shared: ({ device }) => (device!.deviceImages = ['http://a/2.png']),
  fill: ({ form }) =>
    Object.assign(form, { name: '东梯', deviceIdentificationCode: '浙A2017', deviceImage: photo, deviceInnerImage: photo }),
  type: ({ form }, text) => (form.deviceCode = text),
  send: ({ submit }) => submit(),
})
