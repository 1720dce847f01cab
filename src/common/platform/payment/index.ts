/**
 * How a payment ended that was made outside the app. "unclear": the phone cannot say, so the server has to. After
 * anything but "made" and "unclear" no money has moved. "unopened": the app that pays is missing, and the user has been told.
 */
export type PayResult = 'made' | 'cancelled' | 'refused' | 'unopened' | 'unclear'

export { cashierPluginPay } from './cashier-plugin'
export { launchMiniProgram } from './mini-program'
export { platformPay } from './platform-pay'
export { openPayPage } from './web-page'
