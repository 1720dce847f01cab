/** What each system calls a permission. */
export const permissionIds = {
  location: { ios: 'location', android: 'android.permission.ACCESS_FINE_LOCATION' },
  push: { ios: 'push' },
  camera: { ios: 'camera', android: 'android.permission.CAMERA' },
  newCamera: { ios: 'newCamera' },
  photoLibrary: { ios: 'photoLibrary', android: 'android.permission.READ_EXTERNAL_STORAGE' },
  newPhotoLibrary: { ios: 'newPhotoLibrary', android: 'android.permission.READ_MEDIA_IMAGES' },
  record: { ios: 'record', android: 'android.permission.RECORD_AUDIO' },
  contact: { ios: 'contact', android: 'android.permission.READ_CONTACTS' },
  calendar: { ios: 'calendar', android: 'android.permission.READ_CALENDAR' },
  memo: { ios: 'memo' },
  writeStorage: { android: 'android.permission.WRITE_EXTERNAL_STORAGE' },
  phone: { android: 'android.permission.CALL_PHONE' },
} as const

/** `targetSdkVersion` in manifest.json: Android treats an app by the level that it was built for. */
const androidTargetLevel = Number(import.meta.env.ANDROID_TARGET_LEVEL)

export interface PermissionNeed {
  id: string
  /** Why the app asks. This and the name are keys of the `permission` texts, too. */
  purpose: string
  name: string
}

export type PermissionKind = 'camera' | 'albumRead' | 'albumWrite' | 'phone' | 'location'

/** What has to be asked for on a phone; where nothing stands, the system lets the app go ahead. */
export function permissionNeeds(
  platform: 'ios' | 'android',
  osVersion: string,
  targetLevel = androidTargetLevel,
): Partial<Record<PermissionKind, PermissionNeed>> {
  const major = Number.parseInt(osVersion)
  const isRecentIos = platform === 'ios' && major > 13
  const hasPictureAccess = isRecentIos || (platform === 'android' && major > 12 && targetLevel > 32)

  const albumRead = hasPictureAccess
    ? { id: permissionIds.newPhotoLibrary[platform], purpose: '获取设备的相册读取权限，用于图片上传功能', name: '相册读取权限' }
    : { id: permissionIds.photoLibrary[platform], purpose: '获取设备的外部存储读取权限，用于图片上传功能', name: '外部存储读取权限' }
  const onBoth = {
    camera: { id: isRecentIos ? permissionIds.newCamera.ios : permissionIds.camera[platform], purpose: '获取设备的摄像头权限，用于拍照上传功能', name: '相机权限' },
    location: { id: permissionIds.location[platform], purpose: '获取设备的位置权限，以获取您当前的位置信息', name: '位置权限' },
    albumRead,
    albumWrite: hasPictureAccess ? albumRead : undefined,
  }
  if (platform === 'ios')
    return onBoth

  return {
    ...onBoth,
    albumWrite: onBoth.albumWrite ?? { id: permissionIds.writeStorage.android, purpose: '获取设备的外部存储写入权限，用于保存图片、视频或文件功能', name: '外部存储写入权限' },
    phone: { id: permissionIds.phone.android, purpose: '获取设备的电话权限，用于拨打电话功能', name: '拨打电话权限' },
  }
}
