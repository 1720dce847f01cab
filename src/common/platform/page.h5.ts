export const pageOrigin = () => location.origin

/** Nothing for a cookie that the server keeps from scripts. */
export const pageCookie = (name: string) => document.cookie.split('; ').find(pair => pair.startsWith(`${name}=`))?.slice(name.length + 1)

export const removePageCookie = (name: string) => void (document.cookie = `${name}=; path=/; max-age=0`)
