import type { Plain } from '@/common/utils/code'

/**
 * A record of the api as the demo keeps it: some fields are always there, or of a narrower type. A name that the api doesn't
 * have is an error, so that a renamed field is found here, too.
 */
export type Narrowed<
  Item,
  Fields extends { [Name in keyof Fields]: Name extends keyof Plain<Item> ? Plain<Item>[Name] : never },
> = Omit<Plain<Item>, keyof Fields> & Fields
