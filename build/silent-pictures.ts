import type { NodeTransform } from '@vue/compiler-core'
import { NodeTypes } from '@vue/compiler-core'

/** The runtime's `<image>` takes no `alt`, so a screen reader would read out its URL. What a picture means stands beside it, or names its box. */
export const silentPictures: NodeTransform = (node) => {
  if (node.type !== NodeTypes.ELEMENT || node.tag !== 'image')
    return
  const { loc } = node
  node.props.push({ type: NodeTypes.ATTRIBUTE, name: 'aria-hidden', nameLoc: loc, value: { type: NodeTypes.TEXT, content: 'true', loc }, loc })
}
