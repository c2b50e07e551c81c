/** Returns an area with its unit; "-" if the area is unknown. 0 counts as known. */
export const formatArea = (area?: number | string | null) => (area == null || area === '' ? '-' : `${area}m²`)
