/** `receivingType` of an order: its delivery method. */
export const ways = { express: 1, selfPickup: 2, flash: 3, nothing: 4, local: 5 } as const

/** Delivery methods by the codes that goods and orders carry, in the order in which they are offered. */
const modes = [
  { code: '3', value: ways.flash, name: 'classify.闪送' },
  { code: '6', value: ways.local, name: 'classify.配送' },
  { code: '2', value: ways.express, name: 'classify.快递' },
  { code: '5', value: ways.selfPickup, name: 'classify.自提' },
]

/** The delivery method of a code; express for an unknown one. */
export function wayOf(code?: string | number): number {
  return String(code) === '4' ? ways.nothing : modes.find(mode => mode.code === String(code))?.value ?? ways.express
}

/** The delivery methods that an order can choose from. */
export const modesFor = (codes?: string[]) => modes.filter(({ code }) => codes?.map(String).includes(code))

export const goesToAddress = (way: number) => way === ways.express || way === ways.flash || way === ways.local

/** Brought by the store's own couriers, at an hour that the buyer chooses. */
export const isByCourier = (way: number) => way === ways.flash || way === ways.local
