/** Tells the page that holds the app in a frame. It is a payment provider's, whose origin is not known. */
export const tellParentPage = (message: object) => parent.postMessage(JSON.stringify(message), '*')

export const isFramed = () => parent !== window

export const ownOrigin = () => location.origin
