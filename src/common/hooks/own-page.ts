import { getCurrentInstance } from 'vue'
import { topPage } from '@/common/navigation/top-page'

interface PageProxy { $mpType?: string, route?: string }

/** The path of the page around the component that is being set up. A native view is told only which page is on screen. */
export function ownPagePath() {
  let instance = getCurrentInstance()
  while (instance && (instance.proxy as PageProxy | null)?.$mpType !== 'page')
    instance = instance.parent
  return `/${(instance?.proxy as PageProxy | undefined ?? topPage())?.route}`
}
