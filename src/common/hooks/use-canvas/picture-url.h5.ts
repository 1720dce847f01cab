/** The runtime resolves a canvas's pictures anew for each one that it waits for, and only a whole URL survives that. */
export const wholeUrl = (src: string) => new URL(src, location.href).href
