/** The storage answers an address with this ending with a smaller copy of the picture. */
export const reducedCopy = (address: string, size: number) => `${address}!${size}!${size}`

/** The picture of a user, small; those who have none share one. */
export const avatarAddress = (avatar?: string | null) =>
  avatar ? reducedCopy(avatar, 100) : '/static/images/tabbar/user/head/2023041001.png'
