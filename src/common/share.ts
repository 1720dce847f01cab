import { shallowRef } from 'vue'

/** What a link to the page on screen says of it. */
export interface ShareRecord {
  title?: string
  appDesc?: string
  path?: string
  imageUrl?: string
  /** Query of the shared page. */
  appParams?: Record<string, unknown>
}

/** The current share record, one for the whole app: pages set it when they know their subject, the share popup reads it. */
export const mpShare = shallowRef<ShareRecord>({})
