/** Returns the address of a smaller copy of a picture. The ending, such as "!400!400", tells the storage to make the copy. */
export const reducedCopy = (address: string, size: number) => `${address}!${size}!${size}`

/** Returns the address of a user's small picture; users without a picture share a default picture. */
export const avatarAddress = (avatar?: string | null) =>
  avatar ? reducedCopy(avatar, 100) : '/static/images/tabbar/user/head/2023041001.png'
