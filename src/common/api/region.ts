// Administrative regions, level by level. Each list wants the id of the level above.
import { requestClient } from '@/common/utils/request'

export const resRegionProvincesPath = '/res/region/provinces'
export const resRegionCitiesPath = '/res/region/cities'
export const resRegionRegionsPath = '/res/region/regions'
export const resRegionStreetsPath = '/res/region/streets'
export const resRegionVillagesPath = '/res/region/villages'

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

export const listProvinces = () => requestClient.get<{ provList: Province[] }>(resRegionProvincesPath)
export const listCities = (provId: RegionId) => requestClient.get<{ cityList: City[] }>(resRegionCitiesPath, { provId })
export const listRegions = (cityId: RegionId) => requestClient.get<{ regionList: Region[] }>(resRegionRegionsPath, { cityId })
export const listStreets = (regionId: RegionId) => requestClient.get<{ streetList: Street[] }>(resRegionStreetsPath, { regionId })
export const listVillages = (streetId: RegionId) => requestClient.get<{ villageList: Village[] }>(resRegionVillagesPath, { streetId })
