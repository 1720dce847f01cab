import type { InjectionKey } from 'vue'
import { inject, onUnmounted, provide } from 'vue'
import { passes } from '@/common/utils/checks'

const uploadersKey: InjectionKey<Set<() => boolean>> = Symbol('uploaders')

/** For a form: returns a check that no photo is still uploading, so that it isn't sent with the old photo, or none. */
export function useUploadsDone() {
  const uploaders = new Set<() => boolean>()
  provide(uploadersKey, uploaders)
  return () => passes([[![...uploaders].some(isUploading => isUploading()), 'app.uploading']])
}

/** For an uploader: lets the form around it know. */
export function reportUploads(isUploading: () => boolean) {
  const uploaders = inject(uploadersKey, undefined)
  uploaders?.add(isUploading)
  onUnmounted(() => uploaders?.delete(isUploading))
}
