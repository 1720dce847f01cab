import * as Pinia from 'pinia'
import { createSSRApp } from 'vue'
import { pageMixin } from '@/common/hooks/page-mixin'
import { $t, messagesReady } from '@/common/messages'
import { reactToRequests } from '@/common/request-reactions'
import { settings } from '@/common/settings'
import { loadGlobalSettings } from '@/common/start-up'
import { stored } from '@/common/storage'
import { installPermissionInterceptors } from '@/common/utils/permission'
import App from './App.vue'
import '@/common/old-engines'
import 'virtual:uno.css'
// #ifdef H5
import { asksToLeave } from '@/common/hooks/use-unsaved-input'
import { followBrowser } from '@/common/platform/history.h5'
// #endif

export function createApp() {
  stored.tenant.set(settings.tenant)
  stored.userGoMpLogin.remove()
  reactToRequests()
  installPermissionInterceptors()

  const app = createSSRApp(App)
  app.use(Pinia.createPinia())
  app.mixin(pageMixin)
  app.config.globalProperties.$t = $t
  // #ifdef H5
  followBrowser(asksToLeave)
  // #endif
  messagesReady().catch(() => {}) // the first page may have to say something before the app has launched
  loadGlobalSettings()
  return { app, Pinia } // native views take the stores from here
}
