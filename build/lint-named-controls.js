const has = (element, test) => element.startTag.attributes.some(test)
const isTapped = element => has(element, ({ directive, key }) => directive && key.name.name === 'on' && key.argument?.name === 'click')
const isNamed = element => has(element, ({ directive, key }) => /^aria-(?:label|hidden)$/.test(directive ? key.argument?.name : key.name))
const isIcon = element => has(element, ({ directive, key, value }) => !directive && key.name === 'class' && /\bi-mingcute-/.test(value?.value))

const plain = new Set(['view', 'text', 'image'])
const elementsIn = element => element.children.filter(({ type }) => type === 'VElement')

/** A component or a slot may bring the text. */
const speaks = element => !plain.has(element.rawName)
  || element.children.some(({ type, value }) => type === 'VExpressionContainer' || (type === 'VText' && value.trim()))
  || elementsIn(element).some(speaks)

const showsIcon = element => isIcon(element) || elementsIn(element).some(showsIcon)

/** Finds controls that show an icon and no text: a screen reader has nothing to call them. */
export default {
  create: context => context.sourceCode.parserServices.defineTemplateBodyVisitor?.({
    VElement(element) {
      if (isTapped(element) && showsIcon(element) && !speaks(element) && !isNamed(element))
        context.report({ loc: element.startTag.loc, message: 'Use <IconButton>, or give it an aria-label: a screen reader has nothing to call it.' })
    },
  }) ?? {},
}
