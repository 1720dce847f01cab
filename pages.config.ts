import { defineUniPages } from '@uni-helper/vite-plugin-uni-pages'

const tabs = ['index', 'nearby', 'user', 'classify', 'shoppingCart']

/** What all pages share. Each page states its own record with `definePage`. */
export default defineUniPages({
  pages: [],
  globalStyle: {
    'navigationBarBackgroundColor': '#ffffff',
    'navigationBarTextStyle': 'black',
    'backgroundColor': '#f5f5f5',
    'backgroundColorTop': '#f5f5f5',
    // The runtime would leave it out where no page lies beneath, and an iPhone has no other Back: see `pageMixin`
    'app-plus': { titleNView: { autoBackButton: true } },
  },
  easycom: {
    autoscan: false,
    custom: {
      '^app-button$': '@/components/base/app-button.vue',
      '^app-page$': '@/components/base/app-page/app-page.vue',
      '^sar-(.*)': 'sard-uniapp/components/$1/$1.vue',
    },
  },
  // The tab pages only have to be known to the runtime; the app draws its own bar.
  tabBar: {
    height: '1px',
    color: '#808080',
    selectedColor: '#808080',
    list: tabs.map(name => ({ pagePath: `pages/tabbar/${name}`, text: '' })),
  },
})
