import { tabbarPagePath } from '@/common/constants'
import { useSubmit } from '@/common/hooks/use-submit'
import { $t } from '@/common/messages'
import { openPage } from '@/common/navigation'
import { loadApp, startFailed } from '@/common/start-up'
import { stored } from '@/common/storage'
import { $toastApp } from '@/common/utils/feedback'

/** A link can turn the app into that of a single store. This is the way back: the app starts anew as the mall's. */
export function useLeaveStore() {
  const [leaveStore, isLeaving] = useSubmit(async () => {
    stored.storeId.remove()
    await loadApp()
    if (startFailed.value)
      $toastApp($t('app.startFailed'))
    else
      openPage(tabbarPagePath.home, 'reLaunch')
  })
  return { isStoreApp: !!stored.storeId.get(), leaveStore, isLeaving }
}
