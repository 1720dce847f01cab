import type { $t } from '@/common/messages'

declare module 'vue' {
  interface ComponentCustomProperties {
    $t: typeof $t
  }
}

export {}
