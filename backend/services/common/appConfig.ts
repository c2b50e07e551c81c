/*
 * Serves configuration entries by code; codes without an entry are left out, and a request without
 * codes gets an empty list. Banners are returned for the code `1000` alone, and the watermarks
 * don't depend on the request.
 */
import { banners, configTexts, configUrls, watermarks } from '../../records/common/appConfig'
import { service } from '../../service'

/** Returns the entries with the requested codes, in the order of the request. */
const chosen = <Entry extends { code: string }>(entries: Entry[], codes: string[] = []) =>
  codes.flatMap((code) => entries.filter((entry) => entry.code === code))

export default service({
  'POST /sec/app/config/texts': ({ body }) => chosen(configTexts, body.codes),
  'POST /sec/app/config/urls': ({ body }) => chosen(configUrls, body.codes),
  'POST /sec/app/config/advertises': ({ body }) => (body.code === '1000' ? banners : []),
  'POST /material/watermark/config/list': () => ({ list: watermarks }),
})
