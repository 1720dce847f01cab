/** What `@/common/messages` is inside a native view, which can load no tables: the app translates for it. */
export const $t = (key: string, values?: Record<string, string | number>): string => getApp().globalData!.$t(key, values)
