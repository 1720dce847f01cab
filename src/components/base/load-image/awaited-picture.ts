/** In place of the URL of a picture that is not known yet: LoadImage holds its place, and fetches nothing. */
export const awaitedPicture = 'awaited'
