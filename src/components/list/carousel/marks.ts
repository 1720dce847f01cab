/** How the place in a carousel is shown: marks of this width and height, and the current one's own width, in rpx. */
export type Marks = [width: number, height: number, current?: number]
