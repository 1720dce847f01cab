import { native } from './native'
import { isIPhone, system } from './system'

const edges = { top: 20, bottom: 0, left: 0, right: 0, deviceTop: 20, deviceBottom: 0, deviceLeft: 0, deviceRight: 0 }
const systemInfo = {
  osName: system.name.toLowerCase(),
  platform: system.name.toLowerCase(),
  osVersion: system.version,
  osLanguage: 'zh-CN',
  hostLanguage: 'zh-CN',
  deviceBrand: 'demo',
  deviceModel: 'demo',
  deviceId: 'demo',
  appId: 'demo',
  appName: 'demo',
  appVersion: '1.0.0',
  appVersionCode: '100',
  appWgtVersion: '1.0.0',
  uniPlatform: 'app',
}

/** What any picture is that the app reads as a file. */
const onePixel = 'data:image/gif;base64,R0lGODlhAQABAIAAAP8AAP///yH5BAAAAAAALAAAAAABAAEAAAICRAEAOw=='

/** What the app reads of itself in `plus.runtime`. */
export const installedApp = { appid: 'demo', version: '1.0.0', versionCode: '100', innerVersion: '1.9.9', arguments: '', launcher: 'default' }

/** Events that the system raises for the app. */
export function systemEvents() {
  const listeners = new Map<string, Set<(event: object) => void>>()
  return {
    addEventListener: (name: string, listener: (event: object) => void) => void listeners.set(name, (listeners.get(name) ?? new Set()).add(listener)),
    removeEventListener: (name: string, listener: (event: object) => void) => void listeners.get(name)?.delete(listener),
    raise: (name: string, event = {}) => listeners.get(name)?.forEach(listener => listener(event)),
  }
}

/** What the app knows as `plus.audio`. It notes the files that it plays. */
export function speaker(played: string[]) {
  return native({
    createPlayer() {
      const player = native({ isPaused: () => false, play: () => void played.push(player.src) })
      return player
    },
  })
}

/** What the app may do: everything. Each system tells it in its own way, and has no other. */
const permissions = isIPhone
  ? {
      android: undefined,
      ios: native({ importClass: () => native({ authorizationStatus: () => 3, authorizationStatusForMediaType: () => 3 }) }),
    }
  : {
      ios: undefined,
      android: native({ requestPermissions: (granted: string[], done: (result: object) => void) => done({ granted, deniedPresent: [], deniedAlways: [] }) }),
    }

/** A phone as the app sees it. `own` and `modules` add to what it has, or replace it. */
export function device(own: Record<string, unknown>, modules: Record<string, unknown>) {
  const plus = native({
    os: native({ ...system, language: 'zh-CN' }),
    navigator: native({
      getStatusbarHeight: () => 20,
      getSafeAreaInsets: () => edges,
      isImmersedStatusbar: () => true,
      hasNotchInScreen: () => false,
      getOrientation: () => 0,
    }),
    screen: native({ resolutionWidth: 390, resolutionHeight: 844, scale: 2, getCurrentSize: () => ({ resolutionWidth: 390, resolutionHeight: 844 }) }),
    display: native({ resolutionWidth: 390, resolutionHeight: 844 }),
    ...permissions,
    geolocation: native({ getCurrentPosition: (done: (position: object) => void) => done({ coords: { latitude: 28.0835, longitude: 112.9153 } }) }),
    io: native({
      convertLocalFileSystemURL: (path: string) => path,
      getImageInfo: ({ success }: { success: (info: object) => void }) => success({ width: 1, height: 1, path: onePixel }),
    }),
    ...own,
  })
  const known: Record<string, unknown> = {
    ...modules,
    globalEvent: own.globalEvent,
    plus: native({
      getLanguage: () => 'zh-Hans',
      getSystemInfoSync: () => systemInfo,
      getAppState: () => 1,
      ...modules.plus as object,
    }),
  }
  const weex = native({
    requireModule: (name: string) => known[name] ?? native(),
    config: { env: { scale: 2, deviceWidth: 780 }, preload: true },
  })
  return { plus, weex }
}

/** Local storage as the runtime reads and writes it: texts only; whatever is none is wrapped. */
export function deviceStorage(content: Record<string, unknown>) {
  const wrap = (value: unknown) => typeof value === 'string' ? value : JSON.stringify({ type: typeof value, data: value })
  const texts = new Map(Object.entries(content).map(([key, value]) => [key, wrap(value)]))
  const api = native({
    getItem: (key: string) => texts.get(key) ?? null,
    setItem: (key: string, value: string) => void texts.set(key, value),
    removeItem: (key: string) => void texts.delete(key),
    clear: () => texts.clear(),
    getLength: () => texts.size,
    key: (index: number) => [...texts.keys()][index],
  })
  return { texts, api }
}
