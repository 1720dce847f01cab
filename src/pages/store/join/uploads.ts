import type { InjectionKey } from 'vue'
import { inject, onUnmounted, provide } from 'vue'
import { passes } from '@/common/utils/checks'

const uploadersKey: InjectionKey<Set<() => boolean>> = Symbol('uploaders')

/** For a form: gives the check that no photo of it is on its way, lest it go out with the former one, or without. */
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
