/** Right to change the settings of a meeting: menu and function. */
export const changeRight: [menu: string, func: string] = ['vote.advancedSettings', 'update']
