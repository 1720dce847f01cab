/*
 * Lets Vue draw a component into plain objects, without a DOM or a view. `mount` runs a renderer
 * made from the operations in `tree`, which keep `children` and `parent` up to date, and a test
 * then reads props and text from the nodes it gets back.
 */
import type { Component, RendererOptions } from 'vue'
import { createRenderer, h } from 'vue'
import { $t } from '@/common/messages'

/** An element, in place of a view's. */
export interface Node { tag: string, text: string, props: Record<string, any>, children: Node[], parent?: Node }

export const newNode = (tag = '', text = ''): Node => ({ tag, text, props: {}, children: [] })
export const textOf = (node: Node): string => node.text + node.children.map(textOf).join('')

/** What Vue needs to draw such elements. */
export const tree: RendererOptions<Node, Node> = {
  createElement: tag => newNode(tag),
  createText: text => newNode('#text', text),
  createComment: () => newNode('#comment'),
  setText: (node, text) => void (node.text = text),
  setElementText: (node, text) => void (node.children = [newNode('#text', text)]),
  parentNode: node => node.parent ?? null,
  // The last child has no successor; Vue expects null for that, not undefined.
  nextSibling: node => node.parent!.children[node.parent!.children.indexOf(node) + 1] ?? null,
  patchProp: (node, name, _, value) => void (node.props[name] = value),
  remove: node => void node.parent?.children.splice(node.parent.children.indexOf(node), 1),
  insert(node, parent, before) {
    node.parent = parent
    // Without a `before` the node goes to the end.
    parent.children.splice(before ? parent.children.indexOf(before) : parent.children.length, 0, node)
  },
}

/** Draws a component, and gives its outermost element. */
export function mount(component: Component, props: object, slots?: Record<string, () => string>) {
  const screen = newNode()
  const app = createRenderer(tree).createApp({ render: () => h(component, props, slots) })
  // Has to be set before mounting, since the first drawing may already call `$t`.
  app.config.globalProperties.$t = $t
  app.mount(screen)
  // For a component with several roots this is the empty text with which Vue opens a fragment, not
  // its first element.
  return screen.children[0]
}
