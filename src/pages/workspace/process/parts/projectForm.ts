/*
 * Converts places between the shapes that a project form needs: the area of a community, with its
 * ids and its path of names, and the street with its village. `streetFrom` spreads the chosen
 * entries over four fields, and `streetEntries` builds entries from those fields again. Missing
 * parts become empty texts or drop out, so a place with only its upper levels needs no special
 * treatment.
 */
import dayjs from 'dayjs'
import type { ProcessCommunity, ProcessForm } from '@/common/api/processes'
import type { RegionId } from '@/common/api/region'
import type { AuthorizedCommunity } from '@/common/api/res'
import type { RegionEntry } from '@/features/communities/regionCascade'
import { entriesOf } from '@/features/communities/useRegionChoice'

/** A district with its city and its province. Some communities have only the upper levels. */
export type Area = Pick<AuthorizedCommunity, 'provId' | 'provName' | 'cityId' | 'cityName' | 'regionId' | 'regionName'>

/** Area that is preset, with the official codes. */
export const firstArea: Required<Area> = {
  provId: 330000,
  provName: '浙江省',
  cityId: 330100,
  cityName: '杭州市',
  regionId: 330110,
  regionName: '余杭区',
}

export const areaOf = ({ provId, provName, cityId, cityName, regionId, regionName }: AuthorizedCommunity): Area => ({
  provId,
  provName,
  cityId,
  cityName,
  regionId,
  regionName,
})

/**
 * Missing ids are dropped rather than padded, so the list can be shorter than three: with only a
 * province and a city it is [330000, 330100].
 */
export const areaIdsOf = ({ provId, cityId, regionId }: Area): RegionId[] => [provId, cityId, regionId].filter((id): id is RegionId => !!id)
export const areaNameOf = ({ provName, cityName, regionName }: Area) => [provName, cityName, regionName].filter(Boolean).join('/')
/**
 * Compares ids only, so a differing name doesn't matter. Two areas without any ids count as the
 * same.
 */
export const isSameArea = (one: Area, other: Area) => areaIdsOf(one).join() === areaIdsOf(other).join()

/**
 * A function rather than a constant, so that the start is today at the time of each call.
 */
export const newProject = (): ProcessForm => ({ templateId: '', startLine: dayjs().format('YYYY-MM-DD'), description: '' })

type StreetPlace = Pick<ProcessCommunity, 'streetId' | 'streetName' | 'villageId' | 'villageName'>
/** Returns the street and the village. Some streets have no villages. */
export const streetFrom = ([street, village]: RegionEntry[] = []): StreetPlace => ({
  streetId: street?.id ?? '',
  streetName: street?.label ?? '',
  villageId: village?.id ?? '',
  villageName: village?.label ?? '',
})
export const streetEntries = ({ streetId, streetName, villageId, villageName }: StreetPlace) =>
  entriesOf([
    [streetId, streetName],
    [villageId, villageName],
  ])
export const streetNameOf = ({ streetName, villageName }: StreetPlace) => [streetName, villageName].filter(Boolean).join('/')
