/** Takes away the logo that stands in index.html until a page is there. */
export const endStartScreen = () => document.getElementById('start')?.remove()
