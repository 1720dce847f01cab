import type { PageContext } from '@uni-helper/vite-plugin-uni-pages'

/** On the phone every tab page carries the tab bar as a native view of its own, and has no way back. */
export function attachTabbar({ pageMetaData }: PageContext) {
  for (const page of pageMetaData.filter(({ path }) => path.startsWith('pages/tabbar/'))) {
    const style = page.style ??= {}
    style['app-plus'] = {
      ...style['app-plus'],
      titleNView: { autoBackButton: false },
      subNVues: [{ id: 'appTabbar', path: 'subNVue/tabbar', style: { bottom: '0px', height: '50px', background: 'transparent', zindex: 99999 } }],
    }
  }
}
