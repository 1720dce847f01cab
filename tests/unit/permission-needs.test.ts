/*
 * Checks which identifiers stand for each permission on each platform and system version. A
 * missing need shows as `undefined`, as for phone calls on iOS.
 */
import { expect, it } from 'vitest'
import { permissionNeeds } from '@/common/utils/permission/needs'

const android = (name: string) => `android.permission.${name}`

// READ_MEDIA_IMAGES needs both a new system and a new app level: system 14 with level 30 and
// system 12 with level 33 keep the storage names.
it.each([
  { platform: 'ios', osVersion: '13.7', ids: ['camera', 'photoLibrary', undefined, undefined, 'location'] },
  { platform: 'ios', osVersion: '16.4.1', ids: ['newCamera', 'newPhotoLibrary', 'newPhotoLibrary', undefined, 'location'] },
  { platform: 'android', osVersion: '14', level: 30, ids: ['CAMERA', 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE', 'CALL_PHONE', 'ACCESS_FINE_LOCATION'].map(android) },
  { platform: 'android', osVersion: '12', level: 33, ids: ['CAMERA', 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE', 'CALL_PHONE', 'ACCESS_FINE_LOCATION'].map(android) },
  { platform: 'android', osVersion: '13', level: 33, ids: ['CAMERA', 'READ_MEDIA_IMAGES', 'READ_MEDIA_IMAGES', 'CALL_PHONE', 'ACCESS_FINE_LOCATION'].map(android) },
] as const)('asks $platform $osVersion, for an app of level $level, by the names it knows', ({ platform, osVersion, ids, ...app }) => {
  // The iOS rows have no `level`, so the union has to be narrowed before it is read.
  const needs = permissionNeeds(platform, osVersion, 'level' in app ? app.level : undefined)
  expect([needs.camera?.id, needs.albumRead?.id, needs.albumWrite?.id, needs.phone?.id, needs.location?.id]).toEqual(ids)
})
