import { fetchOrganizeConfig } from '@/common/api/setting'
import { settings } from '@/config/settings'
import { shareCard } from '@/device/share'
import { useLoadAndOpen } from '@/mixins/loading/useLoadAndOpen'
import { toast } from '@/runtime'
import { miniProgramPath } from './miniProgramPath'

/** Pages about a project that residents can open in the mini program of the organisation. */
const cards = {
  report: { page: 'pages/report/subjectInfo/index', imageUrl: settings.reportCardImage },
  communityFiles: { page: 'pages/report/subjectInfo/communityFiles/index', imageUrl: settings.reportCardImage },
  dailyReport: { page: 'pages/report/subjectReport/index', imageUrl: settings.dailyReportCardImage },
  rating: { page: 'pages/report/subjectRate/index', imageUrl: settings.ratingCardImage },
}
type MiniProgramCard = keyof typeof cards

/** Values for the address of a page, in the order in which the mini program gets them. */
type CardValues = { projectName: string } & Record<string, string>

async function send(kind: MiniProgramCard, values: CardValues, id: string | null | undefined) {
  const { page, imageUrl } = cards[kind]
  const { projectName: title } = values
  const miniProgram = { id: id || settings.miniProgramId, path: miniProgramPath(page, values), type: 0, webUrl: settings.miniProgramWebUrl }
  try {
    await shareCard({ title, summary: title, imageUrl, miniProgram })
    void toast('分享成功', { icon: 'success' })
  } catch (failure) {
    console.error('[share]', failure)
    void toast('分享失败')
  }
}

/**
 * Returns a function that sends the card of a mini program's page to a chat. Example:
 * `share('report', { projectCode, communityId, projectName })`.
 */
export const useMiniProgramCard = () =>
  useLoadAndOpen(
    (_kind: MiniProgramCard, _values: CardValues) => fetchOrganizeConfig(),
    ({ data }, kind, values) => send(kind, values, data?.mini?.appOriginId),
  )
