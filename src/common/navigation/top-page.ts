/** The page on screen. Compared before and after a wait, it tells whether the user has moved on. */
export const topPage = () => getCurrentPages().slice(-1)[0]
