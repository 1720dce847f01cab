import type { BillingField, BillingForm } from './billing'

/** The component as the view layer knows it. */
interface Owner {
  $el: Element
  callMethod: (name: string, value?: unknown) => void
}

/** Whatever the server or the user wrote enters as a property or a text node, never as HTML. */
function element<Properties extends object>(tag: string, properties: Properties, ...children: (Node | string)[]) {
  const node = Object.assign(document.createElement(tag), properties)
  node.append(...children)
  return node
}

function row({ name, label, placeholder, value, choices }: BillingField, owner: Owner) {
  const common = { name, id: name, required: true, className: 'billing-control' }
  const control = choices
    ? element('select', { ...common, title: placeholder }, ...choices.map(choice => element('option', { value: choice.value, selected: choice.value === value }, choice.name)))
    : element('input', { ...common, type: 'text', placeholder, value })
  control.addEventListener(choices ? 'change' : 'blur', () => owner.callMethod('remember', { name, value: (control as HTMLInputElement).value }))
  return [element('label', { htmlFor: name, className: 'billing-label' }, element('span', {}, '*'), label), control]
}

/** Builds a real form, which the runtime's own controls are not: only that can be posted to another site. */
export default {
  methods: {
    build(billing: (BillingForm & { target: string }) | null, _: unknown, owner: Owner) {
      if (!billing)
        return
      const { action, target, hidden, fields, button } = billing
      const screen = [['customer_browser_screen_height', `${innerHeight}`], ['customer_browser_screen_width', `${innerWidth}`]]
      const form = element('form', { action, target, method: 'post' })
      form.setAttribute('rel', 'noopener')
      form.addEventListener('submit', () => owner.callMethod('onPosted'))
      form.append(
        ...[...hidden, ...screen].map(([name, value]) => element('input', { type: 'hidden', name, value })),
        ...fields.flatMap(field => row(field, owner)),
        element('button', { type: 'submit', className: 'billing-submit' }, button),
      )
      const area = owner.$el.querySelector('#cyb-form')!
      area.textContent = ''
      area.append(form)
    },
  },
}
