/** For a photo's `@error`: none is better than the sign of a lost one. */
export const hideLost = ({ target }: Event): void => void ((target as HTMLImageElement).hidden = true)
