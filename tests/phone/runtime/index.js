// The phone runtime's script layer, as the npm packages ship it, made ready for a bare JavaScript context.
import runtime from '@dcloudio/uni-app-plus/dist/uni.runtime.esm.js'
import { initApp } from '@dcloudio/uni-app-plus/dist/uni.vue.js'
import * as NativeVue from '@dcloudio/uni-app-vue/dist/nvue.runtime.esm.prod.js'
import * as Vue from 'vue'
import { fire, NativeElement, setStyleReader, traffic } from './native-document'

Object.assign(globalThis, runtime)

let registered = false
function createVueApp(component, props) {
  const app = Vue.createApp(component, props)
  initApp(app)
  const mount = app.mount
  app.mount = (target) => {
    const vm = mount.call(app, target)
    if (!registered) {
      registered = true
      runtime.__registerApp(vm)
    }
    return vm
  }
  return app
}
globalThis.Vue = { ...Vue, createVueApp }

setStyleReader(NativeVue.parseClassStyles)

/** Takes its place in the page stack, if the view is a page of its own, and tells it when it comes and goes. */
function registerNativePage(app, vm, { __pageId, __pageQuery }, webview) {
  const place = runtime.getCurrentPages().find(page => page.$page.id === __pageId)
  if (!place?.__setup)
    return
  place.__setup(vm, place)
  const tell = hook => vm.$[hook]?.forEach(run => run(__pageQuery))
  ;['onLoad', 'onShow', 'onReady'].forEach(tell)
  webview.closed = () => {
    tell('onUnload')
    app.unmount()
  }
}

globalThis.nativeViews = {
  fire,
  traffic,
  open(run, webview, draw) {
    let due = false
    const root = new NativeElement('root', () => {
      if (due)
        return
      due = true
      setTimeout(() => {
        due = false
        draw(root.picture())
      })
    })
    const createPageApp = (component, props) => {
      const app = NativeVue.createApp(component, props)
      app.config.globalProperties.$requireNativePlugin = runtime.uni.requireNativePlugin // a covered page's query lands on the top one
      const mount = app.mount
      app.mount = () => registerNativePage(app, mount.call(app, root), props, webview)
      return app
    }
    run({ ...NativeVue, createPageApp }, Object.create(plus, { webview: { value: Object.create(plus.webview, { currentWebview: { value: () => webview } }) } }))
  },
}
