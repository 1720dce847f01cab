/** The page of a store: a mall store, or a nearby one (type 2). */
export const storePage = (store?: { type?: number | string }) => Number(store?.type) === 2 ? '/pages/nearby/store/info' : '/pages/store/index'
