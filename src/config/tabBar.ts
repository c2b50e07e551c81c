/*
 * Lists the tabs as plain data: a text, a page and two icons each. Paths of pages have no leading
 * "/", because they are also the route names in `routes`.
 */
import type { RouteName } from './routes'

export interface Tab {
  text: string
  /** Route name of the page that the tab shows. */
  pagePath: RouteName
  iconPath: string
  selectedIconPath: string
}

/**
 * The leading "/" makes the icons load from the server's root, whichever page is open.
 */
const icons = '/static/images/tabbar'

export const tabBar: { list: Tab[] } = {
  list: [
    {
      text: '首页',
      pagePath: 'pages/main/tabbar/index/index',
      iconPath: `${icons}/index/index.png`,
      selectedIconPath: `${icons}/index/index-o.png`,
    },
    {
      text: '工作台',
      pagePath: 'pages/main/tabbar/workspace/index',
      iconPath: `${icons}/workspace/work.png`,
      selectedIconPath: `${icons}/workspace/work-o.png`,
    },
    {
      text: '我的',
      pagePath: 'pages/main/tabbar/user/user',
      iconPath: `${icons}/user/user.png`,
      selectedIconPath: `${icons}/user/user-o.png`,
    },
  ],
}
