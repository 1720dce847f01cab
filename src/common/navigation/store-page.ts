import type { Code } from '@/common/utils/code'
import { isCode } from '@/common/utils/code'
/** The page of a store: a mall store, or a nearby one (type 2). */
export const storePage = (store?: { type?: Code | number | string }) => isCode(store?.type, 2) ? '/pages/nearby/store/info' : '/pages/store/index'
