/** Returns the address of a smaller copy of a picture: the storage makes the copy because of this ending. */
export const reducedCopy = (address: string, size: number) => `${address}!${size}!${size}`

/** Returns the address of a user's small picture; users without a picture share a default picture. */
export const avatarAddress = (avatar?: string | null) =>
  avatar ? reducedCopy(avatar, 100) : '/static/images/tabbar/user/head/2023041001.png'
