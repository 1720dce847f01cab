import type { Plain } from '../src/common/utils/code'

/** What the app reads in the `data` of a response: `{ … } satisfies DataOf<typeof getTokenPrice>`. */
export type DataOf<Operation extends (...values: never[]) => Promise<{ data?: unknown }>> = Plain<NonNullable<Awaited<ReturnType<Operation>>['data']>>

/** What it reads beside the `data`: `{ … } satisfies ResponseOf<typeof transferAccount>`. */
export type ResponseOf<Operation extends (...values: never[]) => Promise<object>> = Partial<Plain<Awaited<ReturnType<Operation>>>>

/** A record of the api. The app expects little of its fields; of some the demo knows more: `Known<Order, { money: number }>`. */
export type Known<Row, Fields extends { [Name in keyof Fields]: Name extends keyof Row ? unknown : never }> = Omit<Plain<Row>, keyof Fields> & Fields
