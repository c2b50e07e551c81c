// Organisations that want to be set up on one of the platform's systems.
import { requestClient } from '@/common/utils/request'
import type { SmsProof } from './account'
import type { RegionId } from './region'

export const secSettleInMaApplyPath = '/sec/settleIn/ma/apply'

export interface SettleInApplication extends SmsProof {
  /** Name of the community or the company. */
  name: string
  provId?: RegionId
  provName?: string
  cityId?: RegionId
  cityName?: string
  /** The district of the city. */
  regionId?: RegionId
  regionName?: string
  streetId?: RegionId
  streetName?: string
  /** The neighbourhood of the street. */
  districtId?: RegionId
  districtName?: string
  address: string
  contactName: string
  /** The organisation gets an account with this phone number. */
  contactPhone: string
  /** 1 owners' committee, 2 property company, 3 preparatory group, 4 re-election group, 5 others, 6 professional firm. */
  applyType?: number
  /** Addresses of the pictures that prove who the applying organisation is. */
  evidenceImages: string[]
}

export const applySettleIn = (body: SettleInApplication) => requestClient.post(secSettleInMaApplyPath, body)
