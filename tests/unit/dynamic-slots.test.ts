/*
 * Compiles small templates with the dynamicSlots transform and runs them on the production build
 * of Vue, drawing into a plain node tree instead of a browser page. The production build is
 * evaluated inside a function, which returns its Vue variable. One render is then updated step by
 * step, and the remaining text shows whether an update was missed.
 */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { expect, it } from 'vitest'
import { compileTemplate } from 'vue/compiler-sfc'
import { dynamicSlots } from '../../build/dynamic-slots'
import { newNode, textOf, tree } from './tree'

// Vue as it runs in a built app. For development it keeps more, and nothing is lost
const vue: typeof import('vue') = new Function(`${readFileSync(createRequire(import.meta.url).resolve('vue/dist/vue.runtime.global.prod.js'))};return Vue`)() // eslint-disable-line no-new-func

const { createApp } = vue.createRenderer(tree)

/**
 * In function mode the generated code reads a variable called Vue and returns the render function.
 * Passing in the runtime loaded above keeps templates and renderer on one and the same copy.
 */
function compiled(source: string) {
  const { code } = compileTemplate({ source, id: 'a', filename: 'a.vue', compilerOptions: { mode: 'function', nodeTransforms: [dynamicSlots] } })
  return new Function('Vue', code)(vue) // eslint-disable-line no-new-func
}

it('what appears deep in a component is drawn, also after a slot beside it has gone', async () => {
  const state = vue.reactive({ count: 0, hasFoot: true, isOpen: false })
  const Card = { render: compiled('<div><slot /></div>') }
  const Page = { render: compiled('<div><slot /><slot name="foot" /></div>') }
  const render = compiled(`
    <Page>
      <Card>{{ state.count }}<div><p class="a"><b v-if="state.isOpen">open</b></p></div></Card>
      <template v-if="state.hasFoot" #foot>foot</template>
    </Page>`)
  const screen = newNode()
  createApp({ components: { Card, Page }, setup: () => ({ state }), render }).mount(screen)
  // Each change gets its own tick and so its own update. The order matters: the foot slot has to
  // be gone before the text deep inside the Card appears.
  for (const change of [{ count: 1 }, { hasFoot: false }, { isOpen: true }]) {
    Object.assign(state, change)
    await vue.nextTick()
  }
  expect(textOf(screen)).toBe('1open')
})
