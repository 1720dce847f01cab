export interface MessageTable { [name: string]: string | MessageTable }

function own(table: MessageTable | string | undefined, name: string) {
  return typeof table === 'object' && Object.prototype.hasOwnProperty.call(table, name) ? table[name] : undefined
}

const asText = (found: MessageTable | string | undefined) => typeof found === 'string' ? found : undefined

/** A module's entry, or else a page title, whose name holds the full stops itself. */
export const textIn = (table: MessageTable, key: string) =>
  asText(key.split('.').reduce<MessageTable | string | undefined>(own, table)) ?? asText(own(table, key))

/** Some keys name a title and, in a module, another text too. */
export const titleIn = (table: MessageTable | undefined, key: string) => table && (asText(own(table, key)) ?? textIn(table, key))

function merge(table: MessageTable, added: MessageTable): MessageTable {
  const merged = { ...table }
  for (const [name, value] of Object.entries(added)) {
    const known = own(table, name)
    merged[name] = typeof known === 'object' && typeof value === 'object' ? merge(known, value) : value
  }
  return merged
}

/**
 * A big table with the files of `more/`, given by their paths. A file adds to the module that its name begins with:
 * both `order.zh_CN.json` and `order.refunds.zh_CN.json` add to `order`.
 */
export function withMore(base: MessageTable, files: Record<string, MessageTable>) {
  return Object.entries(files).reduce((table, [path, texts]) => merge(table, { [path.split('/').pop()!.split('.')[0]]: texts }), base)
}
