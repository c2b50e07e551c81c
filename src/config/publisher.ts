const setting = (value: string | undefined, example: string): string => value || example

/**
 * Details of the company that publishes the app. The law requires the app to show these details. Environment variables set them when
 * the app is built; otherwise the app shows the examples below.
 */
export const publisher = {
  /** Copyright line at the foot of a page. */
  legalLine: setting(import.meta.env.VITE_PUBLISHER_LEGAL_LINE, '© Aldermoor Technology Co., Ltd. 版权所有'),
  /** Number under which the app is registered with the ministry. Pages show `icpNumber`; `fullIcpNumber` is for copying. */
  icpNumber: setting(import.meta.env.VITE_PUBLISHER_ICP_NUMBER, '示ICP备00000000号'),
  fullIcpNumber: setting(import.meta.env.VITE_PUBLISHER_FULL_ICP_NUMBER, '示ICP备00000000号-1A'),
  /** Number under which the app is registered with the police. */
  securityNumber: setting(import.meta.env.VITE_PUBLISHER_SECURITY_NUMBER, '示公网安备00000000000000号'),
  /** Entries of the business licence. */
  licence: {
    name: setting(import.meta.env.VITE_PUBLISHER_NAME, 'Aldermoor Technology Co., Ltd.'),
    type: setting(import.meta.env.VITE_PUBLISHER_TYPE, '有限责任公司'),
    address: setting(import.meta.env.VITE_PUBLISHER_ADDRESS, '示例市示例区示例路1号1幢101室'),
    representative: setting(import.meta.env.VITE_PUBLISHER_REPRESENTATIVE, '示例'),
    capital: setting(import.meta.env.VITE_PUBLISHER_CAPITAL, '壹仟万元整'),
    founded: setting(import.meta.env.VITE_PUBLISHER_FOUNDED, '2000年01月01日'),
    term: setting(import.meta.env.VITE_PUBLISHER_TERM, '2000年01月01日至长期'),
    scope: setting(
      import.meta.env.VITE_PUBLISHER_SCOPE,
      '一般项目：技术服务、技术开发、技术咨询、技术交流、技术转让、技术推广；软件开发；信息系统集成服务；物业管理；会议及展览服务；市场调查（不含涉外调查）；社会经济咨询服务（除依法须经批准的项目外，凭营业执照依法自主开展经营活动）。',
    ),
  },
}
