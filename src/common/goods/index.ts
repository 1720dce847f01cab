/** The rules of choosing and pricing goods: pure, and the same for the goods page, the cart and the checkout. */
export * from './activities'
export * from './delivery'
export * from './forms'
export * from './pictures'
export * from './prices'
export * from './quantities'
export * from './specifications'
export * from './wholesale'
