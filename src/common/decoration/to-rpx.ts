/** A size of the page editor, whose screen is 375 wide, as a length of ours, which is 750 wide. */
export const toRpx = (size?: number | string | null) => `${2 * (Number(size) || 0)}rpx`
