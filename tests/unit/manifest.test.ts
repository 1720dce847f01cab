/*
 * Holds src/manifest.json against the source code, so that the declared native modules, iOS
 * privacy texts and Android permissions neither miss a use nor name one too many. All sources are
 * read once into one long text, and each table of patterns is narrowed to the names whose pattern
 * occurs in it. The permission test compares with permissionNeeds instead of searching the text.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { expect, it } from 'vitest'
import { permissionNeeds } from '@/common/utils/permission/needs'

const { modules, distribute: { android, ios } } = JSON.parse(readFileSync('src/manifest.json', 'utf8'))['app-plus']

/**
 * Paths are relative to the directory the tests run in. Plain text is searched, so a call that
 * stands in a comment counts as a use too.
 */
const source = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(file => /\.(?:ts|n?vue)$/.test(file)).map(file => readFileSync(`src/${file}`, 'utf8')).join('\n')

const usedOf = (uses: Record<string, RegExp>) => Object.keys(uses).filter(name => uses[name].test(source)).sort()

it('the package has the native modules that the pages use, and no others', () => {
  expect(Object.keys(modules).sort()).toEqual(usedOf({
    Barcode: /uni\.scanCode/,
    Camera: /uni\.(chooseImage|chooseVideo|saveImageToPhotosAlbum)/,
    Geolocation: /plus\.geolocation|uni\.getLocation/,
    Maps: /<map\b|uni\.(openLocation|chooseLocation)/,
    OAuth: /uni\.login\b/,
    Payment: /uni\.requestPayment/,
    Record: /uni\.getRecorderManager/,
    Share: /uni\.share\b|plus\.share/,
    VideoPlayer: /<video\b/,
  }))
})

it('iOS is told why the app opens the camera, the album and the location: it ends an app that does not say', () => {
  expect(Object.keys(ios.privacyDescription).sort()).toEqual(usedOf({
    NSCameraUsageDescription: /uni\.(scanCode|chooseImage)/,
    NSLocationWhenInUseUsageDescription: /plus\.geolocation/,
    NSMicrophoneUsageDescription: /uni\.(getRecorderManager|chooseVideo)/,
    NSPhotoLibraryAddUsageDescription: /uni\.saveImageToPhotosAlbum/,
    NSPhotoLibraryUsageDescription: /uni\.chooseImage/,
  }))
})

it('the permissions that are declared are those that the app asks for, also once a store wants it built for a newer Android', () => {
  // An entry without a name attribute makes exec return null and fails the test here, so it cannot
  // slip by unnoticed.
  const declared = android.permissions.map((entry: string) => /name="(.+)"/.exec(entry)![1])
  // Level 35 is asked for beside the current target. The two lists overlap, so the comparison uses
  // sets.
  const asked = [android.targetSdkVersion, 35].flatMap(level => Object.values(permissionNeeds('android', '14', level)).map(({ id }) => id))
  expect(new Set(declared)).toEqual(new Set(asked))
})
