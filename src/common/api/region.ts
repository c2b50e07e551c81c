// Administrative regions, level by level. Each list wants the id of the level above.
import { requestClient } from '@/common/utils/request'

const resRegionProvinceListPath = '/res/region/province/list'
const resRegionCityListPath = '/res/region/city/list'
const resRegionDistrictListPath = '/res/region/district/list'
const resRegionStreetListPath = '/res/region/street/list'
const resRegionVillageListPath = '/res/region/village/list'

/**
 * One alias serves all levels, so the compiler accepts a `cityId` where a `regionId` is wanted. As
 * ids may be numbers or text, compare them in one form: 12 === '12' is false.
 */
export type RegionId = number | string

export interface Province {
  provId: RegionId
  provName: string
}

export interface City {
  cityId: RegionId
  cityName: string
}

/** A district of a city. */
export interface Region {
  regionId: RegionId
  regionName: string
}

export interface Street {
  streetId: RegionId
  streetName: string
}

/** A village or neighbourhood of a street. */
export interface Village {
  villageId: RegionId
  villageName: string
}

/**
 * Start of the chain: a `provId` from here goes to `listCities`, whose `cityId` goes to
 * `listRegions`, and so on. Each reply wraps its list in an object under a different key.
 */
export const listProvinces = () => requestClient.get<{ provList: Province[] }>(resRegionProvinceListPath)
export const listCities = (provId: RegionId) => requestClient.get<{ cityList: City[] }>(resRegionCityListPath, { provId })
/**
 * The path says district, but the reply and the next request say region.
 */
export const listRegions = (cityId: RegionId) => requestClient.get<{ regionList: Region[] }>(resRegionDistrictListPath, { cityId })
export const listStreets = (regionId: RegionId) => requestClient.get<{ streetList: Street[] }>(resRegionStreetListPath, { regionId })
export const listVillages = (streetId: RegionId) => requestClient.get<{ villageList: Village[] }>(resRegionVillageListPath, { streetId })
