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
