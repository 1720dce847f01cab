// Only the languages' files import this one. If they shared a module with a native view, the phone build would name
// the view's script wrongly, and leave it out.
import type { MessageTable } from './table'

function merge(table: MessageTable, added: MessageTable): MessageTable {
  const merged = { ...table }
  for (const [name, value] of Object.entries(added)) {
    const known = table[name]
    merged[name] = typeof known === 'object' && typeof value === 'object' ? merge(known, value) : value
  }
  return merged
}

/**
 * A big table with the files of `more/`, given by their paths. A file adds to the module that its name begins with:
 * both `order.zh_CN.json` and `order.refunds.zh_CN.json` add to `order`.
 */
export function withMore(base: MessageTable, files: Record<string, MessageTable>) {
  const more = Object.entries(files).reduce((table, [path, texts]) => merge(table, { [path.split('/').pop()!.split('.')[0]]: texts }), {})
  return merge(base, more) // once: each merge copies its table, and the app's start waits for this one
}
