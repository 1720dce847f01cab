import type { PermissionKind, PermissionNeed } from './needs'
import { $t } from '@/common/messages'
import { deviceItem } from '@/common/storage'
import { $copy } from '@/common/utils/feedback'
import { permissionNeeds } from './needs'
import { checkIosPermission, hasAndroidPermission, openAppSettings, requestAndroidPermission } from './permission'

export { openAppSettings } from './permission'

/**
 * How long the app only mentions a missing permission after the user declined to open the settings. Three minutes, and not
 * days: who comes back to the camera later may have changed their mind, and without the question finds no way to allow it.
 */
const settingsPauseMs = 172_800

/** Callers tell a refusal from an error of the phone by this value. */
const refusal = false

/** Refused since the app was started: the system is not asked twice. */
const deniedPermissions = new Set<string>()

/** Tells the user why, once for each permission. */
async function explainPermission({ id, purpose }: PermissionNeed, appName: string) {
  const explained = deviceItem<boolean>(`app-ask-${id}-prmission-time`)
  if (explained.get())
    return true
  const { confirm } = await uni.showModal({ title: $t('common.提示'), content: $t('permission.ask', { app: appName, purpose: $t(`permission.${purpose}`) }) })
  if (confirm)
    explained.set(true)
  return confirm
}

export async function promptOpenSettings(id: string, question: string, notice: string, now = Date.now()) {
  const declined = deviceItem<number>(`app-get-${id}-prmission-time`)
  const declinedAt = declined.get()
  if (declinedAt && now - declinedAt <= settingsPauseMs) {
    uni.showToast({ title: notice, icon: 'none', duration: 2000, position: 'bottom' })
    return
  }
  const { confirm } = await uni.showModal({ content: question })
  if (confirm)
    openAppSettings()
  else
    declined.set(now)
}

async function askAndroid({ id, name }: PermissionNeed) {
  // The user may have granted it in the settings meanwhile
  if (deniedPermissions.has(id))
    return hasAndroidPermission(id)

  const outcome = await requestAndroidPermission(id)
  if (outcome === 1)
    return true
  deniedPermissions.add(id)
  const state = $t(outcome === 0 ? 'permission.denied' : 'permission.deniedAlways', { name: $t(`permission.${name}`) })
  // Not awaited: whoever asked can go on without the permission while the prompt is open
  promptOpenSettings(id, $t('permission.openSettings', { state }), state)
  return false
}

/** Resolves when the app may go ahead, rejects with false when not. A browser asks by itself. */
async function requestPermission(kind: PermissionKind) {
  // #ifdef APP-PLUS
  const { platform, osVersion, appName } = uni.getSystemInfoSync()
  const isIos = platform === 'ios'
  const need = permissionNeeds(isIos ? 'ios' : 'android', osVersion)[kind]
  if (need) {
    const isAllowed = await explainPermission(need, appName) && await (isIos ? checkIosPermission(need.id) : askAndroid(need))
    if (!isAllowed)
      throw refusal
  }
  // #endif
  return true
}

export const requestCameraPermission = () => requestPermission('camera')
export const requestAlbumReadPermission = () => requestPermission('albumRead')
export const requestAlbumWritePermission = () => requestPermission('albumWrite')
export const requestPhonePermission = () => requestPermission('phone')
export const requestLocationPermission = () => requestPermission('location')

/** What is asked before the phone does something, whoever calls it. */
const permissionInterceptors: Record<string, () => Promise<boolean>> = {
  chooseVideo: () => requestCameraPermission().then(requestAlbumReadPermission),
  saveImageToPhotosAlbum: requestAlbumWritePermission,
  saveVideoToPhotosAlbum: requestAlbumWritePermission,
  getLocation: requestLocationPermission,
  makePhoneCall: requestPhonePermission,
}

interface CallOptions {
  fail?: (reason: unknown) => void
  complete?: (reason: unknown) => void
}

async function offerSettings(error: { errMsg?: string }) {
  console.error(error)
  if (!error.errMsg?.includes('fail No Permission'))
    return
  const { confirm } = await uni.showModal({ title: $t('permission.openSettingsTitle'), cancelText: $t('common.no'), confirmText: $t('common.yes') })
  if (confirm)
    openAppSettings()
}

export function installPermissionInterceptors() {
  // #ifdef APP-PLUS
  for (const [operation, check] of Object.entries(permissionInterceptors)) {
    uni.addInterceptor(operation, {
      invoke: (options: CallOptions) => check().then(() => options, () => {
        // The runtime silently drops a call that is stopped here, and its caller would wait for ever
        options.fail?.(options)
        options.complete?.(options)
        return new Promise(() => {})
      }),
      fail: (error) => { offerSettings(error) },
    })
  }
  // #endif
}

type PictureChoice = Pick<UniNamespace.ChooseImageOptions, 'count' | 'sizeType' | 'sourceType' | 'crop'>

interface ChosenPictures {
  tempFilePaths: string[]
  tempFiles: { tempFilePath: string, path?: string, size: number }[]
}

/** Lets the user choose or take pictures. */
export async function chooseImageWithPermission(options: PictureChoice = {}): Promise<ChosenPictures> {
  // #ifdef APP-PLUS
  if (uni.getSystemInfoSync().platform === 'android') {
    const sources = options.sourceType ?? ['album', 'camera']
    if (sources.includes('album'))
      await requestAlbumReadPermission()
    if (sources.includes('camera'))
      await requestCameraPermission()
  }
  // #endif
  const chosen = await uni.chooseImage(options).catch((error) => {
    console.error(error)
    throw error
  }) as ChosenPictures
  chosen.tempFiles.forEach((file, index) => {
    file.tempFilePath = chosen.tempFilePaths[index] || file.tempFilePath || file.path || ''
  })
  return chosen
}

export async function makePhoneCallWithPermission(options: { phoneNumber: string }) {
  await requestPhonePermission()
  return uni.makePhoneCall(options)
}

/** Codes that a phone obeys, such as the one that forwards its calls, hold a star or a hash. */
const isPhoneNumber = (text: string) => /^\+?\(?\d[\d ()-]*$/.test(text)

/**
 * Starts a call. The number may be anything that a merchant has entered: what is none is only copied. A refused
 * permission or a cancelled call needs no further word.
 */
export async function dial(phoneNumber: string) {
  const number = phoneNumber.trim()
  if (isPhoneNumber(number))
    await makePhoneCallWithPermission({ phoneNumber: number }).catch(() => {})
  else
    $copy(number)
}

/** Saves a picture that is on the phone already. */
export async function saveImageToAlbum(filePath: string) {
  await uni.saveImageToPhotosAlbum({ filePath })
  return {}
}
