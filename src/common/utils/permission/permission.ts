import { wait } from '../wait'

/** An Objective-C class or object, as the runtime hands it to scripts. */
type Native = any

export enum AuthorizationStatus {
  NotDetermined,
  Restricted,
  Denied,
  Authorized,
  Limited,
}

interface IosCheck {
  className: string
  /** Native objects that a reading comes by go through `take`, so that they are released. */
  read: (system: Native, take: (object: Native) => Native) => number
  /** Shows the system's prompt, for permissions that are not asked for by their first use. */
  ask?: (system: Native) => void
  isGranted: (status: number) => boolean
}

const isAuthorized = (status: number) => status === AuthorizationStatus.Authorized

const camera: IosCheck = {
  className: 'AVCaptureDevice',
  read: device => device.authorizationStatusForMediaType('vide'),
  ask: device => device.requestAccessForMediaTypecompletionHandler('vide', () => {}),
  isGranted: isAuthorized,
}

const photoLibrary: IosCheck = {
  className: 'PHPhotoLibrary',
  read: library => library.authorizationStatus(),
  ask: library => library.requestAuthorization(() => {}),
  isGranted: isAuthorized,
}

const iosChecks: Record<string, IosCheck | undefined> = {
  camera,
  newCamera: camera,
  photoLibrary,
  newPhotoLibrary: {
    ...photoLibrary,
    isGranted: status => isAuthorized(status) || status === AuthorizationStatus.Limited,
  },
  location: {
    className: 'CLLocationManager',
    read: manager => manager.authorizationStatus(),
    // Reading the position asks by itself while nothing is decided
    isGranted: status => status !== AuthorizationStatus.Denied,
  },
  record: {
    className: 'AVAudioSession',
    read: (session, take) => take(session.sharedInstance()).recordPermission(),
    // The letters "deny" and "undt" as numbers
    isGranted: status => status !== 0x64656E79 && status !== 0x756E6474,
  },
  push: {
    className: 'UIApplication',
    read: (application, take) => {
      const app = take(application.sharedApplication())
      return app.currentUserNotificationSettings
        ? take(app.currentUserNotificationSettings()).plusGetAttribute('types')
        : app.enabledRemoteNotificationTypes()
    },
    isGranted: types => types !== 0,
  },
  contact: { className: 'CNContactStore', read: store => store.authorizationStatusForEntityType(0), isGranted: isAuthorized },
  calendar: { className: 'EKEventStore', read: store => store.authorizationStatusForEntityType(0), isGranted: isAuthorized },
  memo: { className: 'EKEventStore', read: store => store.authorizationStatusForEntityType(1), isGranted: isAuthorized },
}

/** Reads a permission of an iPhone. Where the user was never asked, the system asks now. */
export async function checkIosPermission(id: string): Promise<boolean> {
  const check = iosChecks[id]
  if (!check)
    return false

  const taken: Native[] = []
  const take = (object: Native) => {
    taken.push(object)
    return object
  }
  try {
    const system = take(plus.ios.importClass(check.className))
    let status = check.read(system, take)
    if (check.ask && status === AuthorizationStatus.NotDetermined) {
      check.ask(system)
      // The result comes on a thread that scripts don't see. A minute without one counts as a refusal.
      for (let looks = 0; looks < 300 && status === AuthorizationStatus.NotDetermined; looks++) {
        await wait(200)
        status = check.read(system, take)
      }
    }
    console.log('Permission', id, status)
    return check.isGranted(status)
  }
  catch (error) {
    console.error('Permission', id, error)
    return false
  }
  finally {
    taken.reverse().forEach(object => plus.ios.deleteObject(object))
  }
}

/** 1 granted, 0 refused this time, -1 refused for good; a record when the request itself failed. */
type AndroidOutcome = 1 | 0 | -1 | { code: number, message: string }

export function requestAndroidPermission(id: string): Promise<AndroidOutcome> {
  return new Promise((resolve) => {
    plus.android.requestPermissions([id], (answer: { granted: string[], deniedPresent: string[], deniedAlways: string[] }) => {
      console.log('Permission', id, answer)
      if (answer.deniedAlways.length)
        resolve(-1)
      else
        resolve(answer.granted.length && !answer.deniedPresent.length ? 1 : 0)
    }, ({ code, message }) => {
      console.error('Permission', id, code, message)
      resolve({ code, message })
    })
  })
}

/** Looks without asking. */
export function hasAndroidPermission(id: string) {
  return plus.android.invoke(plus.android.runtimeMainActivity(), 'checkSelfPermission', id) === 0
}

/** The system's page with the permissions of this app. */
export function openAppSettings() {
  uni.openAppAuthorizeSetting({ fail: error => console.error(error) })
}
