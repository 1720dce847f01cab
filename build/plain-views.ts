import type { NodeTransform } from '@vue/compiler-core'
import { ElementTypes, NodeTypes } from '@vue/compiler-core'

/** What only the runtime's component does: the look while it is pressed (an object of props may hold that), and being a `ref`. */
const needsComponent = /^(?::|v-bind:)?(?:hover|ref=)|^v-bind=/

/** Such a module finds the values that it watches, and its owner, through the component. */
const renderModule = /\b(?:renderjs|wxs)\b/

/**
 * A phone draws a `<view>` as a plain element. In a browser it is a component around one, and most components of a page
 * are these. With this, only those remain that need it.
 */
export const plainViews: NodeTransform = (node, { root }) => {
  if (node.type !== NodeTypes.ELEMENT || node.tag !== 'view' || renderModule.test(root.source))
    return
  if (!node.props.some(({ loc }) => needsComponent.test(loc.source)))
    Object.assign(node, { tag: 'uni-view', tagType: ElementTypes.ELEMENT })
}
