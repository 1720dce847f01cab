/** Converts a size of the page editor (375 wide) to rpx (750 wide). */
export const toRpx = (size?: number | string | null) => `${2 * (Number(size) || 0)}rpx`
