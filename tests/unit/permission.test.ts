/*
 * Runs the permission helpers against a faked phone. The shared `device` object is both script and
 * record: tests set the user's answers in it, and the stubs of `plus` and `uni` read them and note
 * each prompt and modal. The setup before each test resets it, after which `startApp` loads fresh
 * modules, so a test must take its functions from there and not from a static import.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { phone } from './uni'

const camera = 'android.permission.CAMERA'
/**
 * Has to match the app's modal text exactly, since it serves both as the expected modal and as the
 * key by which `declines` finds it.
 */
const explanation = '商城申请获取设备的摄像头权限，用于拍照上传功能'

/** The phone's system, and the user in front of it. */
const device = {
  platform: 'android',
  osVersion: '12',
  /** What the user taps in the system's own prompt, by permission; iOS keeps a status. */
  answers: {} as Record<string, 'granted' | 'deniedPresent' | 'deniedAlways' | 'broken'>,
  granted: new Set<string>(),
  iosStatus: 0,
  /** Permissions that the system asked the user for. */
  asked: [] as string[],
  /** Texts of the app's questions, and the ones that the user declines. */
  modals: [] as string[],
  declines: [] as string[],
  /** Native objects in use. */
  taken: 0,
}

/**
 * Stands in for an imported native class. Importing adds one to `taken` and `deleteObject` takes
 * one off, so a count of 0 shows that everything was released.
 */
function iosClass(name: string) {
  device.taken++
  // The status changes a second after the prompt and no completion handler is called, so the app
  // can learn of the answer only by reading the status again.
  const decide = (question: string) => {
    device.asked.push(question)
    setTimeout(() => device.iosStatus = 3, 1000)
  }
  return {
    name,
    authorizationStatus: () => device.iosStatus,
    // The media type is ignored: every class reads the same `iosStatus`, whichever method asks for
    // it.
    authorizationStatusForMediaType: () => device.iosStatus,
    requestAccessForMediaTypecompletionHandler: () => decide('camera'),
    requestAuthorization: () => decide('album'),
  }
}

/** The modules as they are after the app was started: refusals of the last run are forgotten. */
async function startApp() {
  // Must come before the imports, or they would return the modules of the previous test with the
  // explanations and refusals those remember.
  vi.resetModules()
  await (await import('@/common/messages')).messagesReady()
  return import('@/common/utils/permission')
}

beforeEach(async () => {
  // The iPhone tests switch to fake timers, which would otherwise carry over into the next test.
  vi.useRealTimers()
  // Assigns into the same object because the stubs hold on to it. The containers are new each
  // time, as tests and stubs change them in place.
  Object.assign(device, { platform: 'android', osVersion: '12', answers: {}, granted: new Set(), iosStatus: 0, asked: [], modals: [], declines: [], taken: 0 })
  Object.assign(uni, {
    getSystemInfoSync: () => ({ platform: device.platform, osVersion: device.osVersion, appName: '商城' }),
    showModal: async ({ title, content }: { title?: string, content?: string }) => {
      // A modal without content is recorded, and declined, by its title.
      const text = content ?? title!
      device.modals.push(text)
      return { confirm: !device.declines.includes(text) }
    },
  })
  vi.stubGlobal('plus', {
    android: {
      requestPermissions: ([id]: string[], done: (answer: object) => void, failed: (error: object) => void) => {
        device.asked.push(id)
        // A permission without a scripted answer is granted, so tests name only the refusals.
        const answer = device.answers[id] ?? 'granted'
        // This answer reaches the failure callback and appears in none of the lists of a normal
        // result.
        if (answer === 'broken')
          return failed({ code: 1, message: 'no activity' })
        if (answer === 'granted')
          device.granted.add(id)
        // The computed key replaces one of the empty lists: after 'deniedAlways' the result is `{
        // granted: [], deniedPresent: [], deniedAlways: [id] }`.
        done({ granted: [], deniedPresent: [], deniedAlways: [], [answer]: [id] })
      },
      runtimeMainActivity: () => 'activity',
      // Follows Android's convention, where 0 means granted and -1 denied. It reads `granted` at
      // the time of the call, so a test can change the outcome between two requests.
      invoke: (_activity: string, method: string, id: string) => method === 'checkSelfPermission' && device.granted.has(id) ? 0 : -1,
    },
    ios: { importClass: iosClass, deleteObject: () => device.taken-- },
  })
  vi.spyOn(console, 'log').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
})

describe('on Android', () => {
  // Only the explanation is remembered. The second request goes to the system again although the
  // permission is already held, hence two entries in `asked` and one in `modals`.
  it('says why once, then leaves the prompt to the system', async () => {
    const { requestCameraPermission } = await startApp()
    await expect(requestCameraPermission()).resolves.toBe(true)
    await expect(requestCameraPermission()).resolves.toBe(true)
    expect(device.modals).toEqual([explanation])
    expect(device.asked).toEqual([camera, camera])
  })

  // Refusals reject with the plain value `false`, not with an Error, and a declined explanation
  // does not count as given.
  it('asks nothing of the system when the user declines the explanation, and explains again next time', async () => {
    const { requestCameraPermission } = await startApp()
    device.declines = [explanation]
    await expect(requestCameraPermission()).rejects.toBe(false)
    expect(device.asked).toEqual([])
    device.declines = []
    await expect(requestCameraPermission()).resolves.toBe(true)
    expect(device.modals).toEqual([explanation, explanation])
  })

  // A failing system call is treated like a permanent refusal, so its row expects the same
  // question.
  it.each([
    ['deniedPresent', '相机权限未获得授权,是否前往开启？'],
    ['deniedAlways', '相机权限被永久拒绝,是否前往开启？'],
    ['broken', '相机权限被永久拒绝,是否前往开启？'],
  ] as const)('offers the settings after %s, once in a run', async (answer, question) => {
    const { requestCameraPermission } = await startApp()
    device.answers[camera] = answer
    await expect(requestCameraPermission()).rejects.toBe(false)
    // The second request is refused from memory: it adds no modal and no prompt to the lists
    // checked below.
    await expect(requestCameraPermission()).rejects.toBe(false)
    expect(device.modals).toEqual([explanation, question])
    expect(device.asked).toEqual([camera])
    expect(uni.openAppAuthorizeSetting).toHaveBeenCalledOnce()
  })

  it('notices that a refusal was mended in the settings', async () => {
    const { requestCameraPermission } = await startApp()
    device.answers[camera] = 'deniedAlways'
    await expect(requestCameraPermission()).rejects.toBe(false)
    // Stands for the user granting it in the system's settings. The app has to check what is held
    // before it relies on its remembered refusal.
    device.granted.add(camera)
    await expect(requestCameraPermission()).resolves.toBe(true)
  })

  it('only mentions a missing permission for a while after the user declined to open the settings', async () => {
    const { promptOpenSettings } = await startApp()
    device.declines = ['open?']
    // The time is passed in, so the pause is tested without timers. After the refusal at
    // 1,000,000, a call 172,800 later still shows only the toast, and one at 172,801 asks again.
    const ask = (now: number) => promptOpenSettings(camera, 'open?', 'missing', now)
    await ask(1_000_000)
    await ask(1_172_800)
    expect([device.modals, phone.toasts]).toEqual([['open?'], ['missing']])
    await ask(1_172_801)
    expect([device.modals, phone.toasts]).toEqual([['open?', 'open?'], ['missing']])
    expect(uni.openAppAuthorizeSetting).not.toHaveBeenCalled()
  })
})

describe('on an iPhone', () => {
  // Runs after the outer setup, which has just put back real timers and Android.
  beforeEach(() => {
    vi.useFakeTimers()
    device.platform = 'ios'
  })

  it.each(['12.5.7', '16.4.1', '17.0'])('waits for the answer to the first prompt of iOS %s', async (osVersion) => {
    device.osVersion = osVersion
    const { requestCameraPermission } = await startApp()
    const request = requestCameraPermission()
    // The request must be started but not awaited before this, or the clock would never move. The
    // status changes at 1000 ms, which leaves 500 ms for the app to notice.
    await vi.advanceTimersByTimeAsync(1500)
    await expect(request).resolves.toBe(true)
    expect(device.asked).toEqual(['camera'])
    expect(device.taken).toBe(0)
  })

  // One status means different things to different permissions. Status 4 allows the album but not
  // the camera, and status 1 allows only the location. On 13.7 writing to the album needs no
  // permission, so it succeeds even with status 2.
  it.each([
    { osVersion: '17.0', status: 2, camera: false, albumRead: false, albumWrite: false, location: false },
    { osVersion: '17.0', status: 1, camera: false, albumRead: false, albumWrite: false, location: true },
    { osVersion: '16.4.1', status: 4, camera: false, albumRead: true, albumWrite: true, location: true },
    { osVersion: '13.7', status: 2, camera: false, albumRead: false, albumWrite: true, location: false },
  ])('reads status $status of iOS $osVersion', async ({ osVersion, status, ...allowed }) => {
    Object.assign(device, { osVersion, iosStatus: status })
    const app = await startApp()
    // Turns the rejection with `false` into a value, so that grants and refusals compare as
    // booleans.
    const ask = (request: () => Promise<boolean>) => request().catch(refusal => refusal)
    expect({
      camera: await ask(app.requestCameraPermission),
      albumRead: await ask(app.requestAlbumReadPermission),
      albumWrite: await ask(app.requestAlbumWritePermission),
      location: await ask(app.requestLocationPermission),
    }).toEqual(allowed)
    await expect(app.requestPhonePermission()).resolves.toBe(true)
  })
})

describe('calls of the phone', () => {
  /** The interceptors by the call that they guard. */
  async function guards() {
    const { installPermissionInterceptors } = await startApp()
    installPermissionInterceptors()
    // Each recorded call is a pair of name and interceptor, so the list converts directly; of two
    // registrations for one name the later stays.
    return Object.fromEntries(vi.mocked(uni.addInterceptor).mock.calls as unknown as [string, { invoke: (options: object) => Promise<object>, fail: (error: object) => void }][])
  }

  it('go ahead unchanged once everything they need is granted', async () => {
    const { chooseVideo } = await guards()
    const options = { camera: 'back' }
    await expect(chooseVideo.invoke(options)).resolves.toBe(options)
    expect(device.asked).toEqual([camera, 'android.permission.READ_EXTERNAL_STORAGE'])
  })

  it('fail, and never run, without a permission', async () => {
    const { getLocation } = await guards()
    device.answers['android.permission.ACCESS_FINE_LOCATION'] = 'deniedPresent'
    const run = vi.fn()
    // On refusal `invoke` neither resolves nor rejects, so awaiting it would hang. The test waits
    // for the caller's `fail` instead, and passes `run` as both handlers to show that the promise
    // stays pending.
    const options = await new Promise<object>((fail) => {
      getLocation.invoke({ type: 'gcj02', fail }).then(run, run)
    })
    expect(options).toMatchObject({ type: 'gcj02' })
    expect(run).not.toHaveBeenCalled()
  })

  it('lead to the settings when the system itself misses a permission', async () => {
    const { saveImageToPhotosAlbum } = await guards()
    // A cancelled save is no permission problem and must not lead to a question.
    saveImageToPhotosAlbum.fail({ errMsg: 'saveImageToPhotosAlbum:fail cancel' })
    expect(device.modals).toEqual([])
    saveImageToPhotosAlbum.fail({ errMsg: 'saveImageToPhotosAlbum:fail No Permission' })
    // `fail` gives back nothing to await, so the test polls until the settings were opened.
    await vi.waitFor(() => expect(uni.openAppAuthorizeSetting).toHaveBeenCalledOnce())
    expect(device.modals).toEqual(['是否前往开启权限?'])
  })
})

it('dials what a merchant calls their number, but no code that the phone would obey', async () => {
  const { dial } = await startApp()
  uni.makePhoneCall = vi.fn(async () => ({})) as any
  // The surrounding space is trimmed, while the plus sign and brackets stay. Texts with `*` or `#`
  // and the one with a scheme are dropped without a rejection, as the awaited loop runs to its
  // end.
  for (const number of ['400-000-1200', ' +86 (0731) 8888 0000', '**21*13900000000#', '*#06#', 'tel:110'])
    await dial(number)
  expect(vi.mocked(uni.makePhoneCall).mock.calls).toEqual([[{ phoneNumber: '400-000-1200' }], [{ phoneNumber: '+86 (0731) 8888 0000' }]])
})

describe('choosing pictures', () => {
  const storage = 'android.permission.READ_EXTERNAL_STORAGE'

  // Without a source type both are needed, and storage is asked for before the camera.
  it.each([
    { sourceType: undefined, asked: [storage, camera] },
    { sourceType: ['camera'], asked: [camera] },
    { sourceType: ['album'], asked: [storage] },
  ])('asks for what $sourceType needs', async ({ sourceType, asked }) => {
    const { chooseImageWithPermission } = await startApp()
    // Gives each file its path in a different place: `tempFilePaths` wins over `path` for the
    // first, the second has its own `tempFilePath`, and the third falls back to `path`.
    uni.chooseImage = vi.fn(async () => ({ tempFilePaths: ['a.png'], tempFiles: [{ path: 'other.png' }, { tempFilePath: 'b.png' }, { path: 'c.png' }] })) as any
    const { tempFiles } = await chooseImageWithPermission({ sourceType })
    expect(tempFiles.map(file => file.tempFilePath)).toEqual(['a.png', 'b.png', 'c.png'])
    expect(device.asked).toEqual(asked)
  })

  it('opens nothing after a refusal', async () => {
    const { chooseImageWithPermission } = await startApp()
    device.answers[storage] = 'deniedPresent'
    await expect(chooseImageWithPermission()).rejects.toBe(false)
    expect(uni.chooseImage).not.toHaveBeenCalled()
  })
})
