import { ref } from 'vue'

/** False while a full-screen overlay covers a tab page. */
export const tabBarWanted = ref(true)

export const showTabBar = () => void (tabBarWanted.value = true)
export const hideTabBar = () => void (tabBarWanted.value = false)
