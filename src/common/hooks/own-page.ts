import { getCurrentInstance } from 'vue'
import { topPage } from '@/common/navigation/top-page'

/** The page around the component that is being set up; another may cover it. A native view is told only which page is on screen. */
export function ownPage() {
  let instance = getCurrentInstance()
  while (instance && (instance.proxy as { $mpType?: string } | null)?.$mpType !== 'page')
    instance = instance.parent
  return (instance?.proxy ?? topPage()) as ReturnType<typeof topPage> | undefined
}

export const ownPagePath = () => `/${ownPage()?.route}`
