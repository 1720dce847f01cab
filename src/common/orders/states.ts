/** `receivingStatus` of an order. */
export const orderStates = {
  toPay: 0,
  toShip: 1,
  toReceive: 2,
  toReview: 3,
  completed: 4,
  closed: 5,
  refunding: 6,
  /** Paid, and to be used or collected with its code. */
  toUse: 10,
  paid: 30,
} as const

/** `receivingType` of an order that its buyer collects. */
export const selfPickup = 2
