/** 0 counts as an area, too. */
export const formatArea = (area?: number | string | null) => (area == null || area === '' ? '-' : `${area}m²`)
