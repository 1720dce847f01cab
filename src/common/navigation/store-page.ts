/** The page of a store: in the mall, or around the corner (type 2). */
export const storePage = (store?: { type?: number | string }) => Number(store?.type) === 2 ? '/pages/nearby/store/info' : '/pages/store/index'
