/*
 * Serves the fixed about-us data: a picture, a text and the supporter's name, the same for every
 * request.
 */
import type { CompanyPresentation } from '@/common/api/setting'
import { demoFile } from '../../files'
import { service } from '../../service'

/**
 * Holds HTML entities next to plain line breaks, so a new ampersand or less-than sign has to be
 * written as an entity too.
 */
const aboutUs = `Aldermoor Technology Co., Ltd. 专注于社区治理数字化，为业主委员会、物业服务企业和街道社区提供业主大会、问卷调查、评估监理与项目结算的一体化服务。

&nbsp;&nbsp;&nbsp;&nbsp;我们相信：每一张选票都应当被听见，每一笔维修资金都应当看得见。从第一次上门到最后一次公示，Corvane &amp; 社区工作者一起，把小区的事情办得明明白白。

服务内容
1. 业主大会与网络投票
2. 上门、电话、线上三种渠道的意见征询
3. 设施设备评估（电梯、消防、房屋质量 &lt; 30 年）
4. 项目结算与公示`

export default service({
  'GET /ballot/wm/subject/about/us': (): CompanyPresentation => ({
    aboutUsPic: demoFile('banner-together.svg'),
    aboutUs,
    support: 'Aldermoor Technology Co., Ltd.',
  }),
})
