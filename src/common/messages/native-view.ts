// What `@/common/messages` is inside a native view, which can load no tables: the app translates for it.
import type * as messages from '.'

const app = () => getApp().globalData!.messages as typeof messages

export const $t: typeof messages.$t = (key, values) => app().$t(key, values)

// A development build drops nothing, and needs every name that any module imports
export const messagesReady = async () => {}
export const getLocale = () => app().getLocale()
export const setLocale = (code: string) => app().setLocale(code)
export const pageTitle = (key: string) => app().pageTitle(key)
export const phrase = (...parts: (string | number)[]) => app().phrase(...parts)
