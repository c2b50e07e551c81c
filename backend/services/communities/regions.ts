/*
 * Serves the address data of the region pickers from one flat list of regions, each linked to its
 * parent by parentId. The handlers walk that list a level at a time: the id returned by one level
 * is the query parameter of the next, starting from parent 0. A separate handler, open without
 * login, turns coordinates into a fixed street address with a varying house number.
 */
import type { City, Province, Region, Street, Village } from '@/common/api/region'
import { regions } from '../../records/communities/regions'
import { fail, service, withoutLogin } from '../../service'

/**
 * A missing parameter becomes NaN, which equals no parentId, so the answer is an empty list and
 * not an error.
 */
const below = (parentId: string | undefined) => regions.filter((region) => region.parentId === Number(parentId))

/** City whose districts arrive late, so that a user can choose another city meanwhile. */
const slowCity = '温州市'

export default service({
  'GET /res/region/province/list': () => ({
    provList: below('0').map(({ id, name }): Province => ({ provId: id, provName: name })),
  }),
  'GET /res/region/city/list': ({ query }) => ({
    cityList: below(query.provId).map(({ id, name }): City => ({ cityId: id, cityName: name })),
  }),
  'GET /res/region/district/list': async ({ query }) => {
    const slow = regions.some(({ id, name }) => id === Number(query.cityId) && name === slowCity)
    // Waits 1.5 seconds for this one city; other districts answer at once, so a later choice can
    // overtake this answer.
    if (slow) await new Promise((resolve) => setTimeout(resolve, 1500))
    return { regionList: below(query.cityId).map(({ id, name }): Region => ({ regionId: id, regionName: name })) }
  },
  'GET /res/region/street/list': ({ query }) => ({
    streetList: below(query.regionId).map(({ id, name }): Street => ({ streetId: id, streetName: name })),
  }),
  'GET /res/region/village/list': ({ query }) => ({
    villageList: below(query.streetId).map(({ id, name }): Village => ({ villageId: id, villageName: name })),
  }),

  'GET /res/location/address': withoutLogin(({ query }) => {
    const longitude = Number(query.longitude)
    const latitude = Number(query.latitude)
    // Missing coordinates become NaN, and every comparison with NaN is false, so the negated range
    // refuses them too; testing for values outside the range would let them through. The bounds
    // also keep the sum positive, so house numbers stay within 100 to 399: 120.15 and 30.28 give
    // 1504300, remainder 100, number 200.
    if (!(longitude > 73 && longitude < 136 && latitude > 3 && latitude < 54)) fail('无法解析该位置的地址')
    // House numbers depend on the position, so that two places a few steps apart have different addresses.
    const streetNum = `${100 + (Math.round((longitude + latitude) * 10000) % 300)}号`
    // The order of these keys is the order of the parts in formatted.
    const place = { province: '浙江省', city: '杭州市', district: '拱墅区', street: '湖墅南路', streetNum }
    return { ...place, poiName: '锦绣江南花园三期', formatted: Object.values(place).join('') }
  }),
})
