import type { NodeTransform } from '@vue/compiler-core'
import { NodeTypes } from '@vue/compiler-core'

/** Where generated code holds other code: the content of components, functions, conditions and lists. */
const parts = ['children', 'arguments', 'elements', 'properties', 'value', 'returns', 'body', 'consequent', 'alternate']

const flagOf = (slots: any) => slots?.type === NodeTypes.JS_OBJECT_EXPRESSION && slots.properties.find(({ key }: any) => key.content === '_')?.value
const isStable = (slots: any) => String(flagOf(slots)?.content).startsWith('1')

/** Slots that come and go, or that use what another slot was given. */
const isDynamic = (slots: any) => slots?.type === NodeTypes.JS_CALL_EXPRESSION || String(flagOf(slots)?.content).startsWith('2')

function visit(node: any, isInside: boolean) {
  if (!node || typeof node !== 'object')
    return
  if (Array.isArray(node))
    return node.forEach(item => visit(item, isInside))
  if (node.codegenNode) // what is generated holds all that the template held
    return visit(node.codegenNode, isInside)
  if (node.type === NodeTypes.VNODE_CALL && isInside && isStable(node.children))
    flagOf(node.children).content = '2 /* DYNAMIC */'
  const isNowInside = isInside || (node.type === NodeTypes.VNODE_CALL && isDynamic(node.children))
  for (const part of parts)
    visit(node[part], isNowInside)
}

/**
 * What lies in a slot that comes and goes is compared whole. A component in there first updates by itself, which leaves
 * its unchanging elements out, and Vue then looks for them in vain: whatever appears inside one of them is lost. Compared
 * whole from the start, such a component keeps them all. Later versions of Vue do so by themselves.
 */
export const dynamicSlots: NodeTransform = (node) => {
  if (node.type === NodeTypes.ROOT)
    return () => visit(node.children, false)
}
