/// <reference types="vite/client" />

declare module 'virtual:page-titles' {
  /** Key of a page's title by its route. */
  const keys: Record<string, string | undefined>
  export default keys
}

declare module '*.vue' {
  import type { DefineComponent } from 'vue'

  const component: DefineComponent<object, object, any>
  export default component
}

declare module '*.nvue' {
  import type { DefineComponent } from 'vue'

  const component: DefineComponent<object, object, any>
  export default component
}
