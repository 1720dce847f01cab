/** The oldest phones that the app supports: iOS 12.2, and Android with a web view of 2018. Both builds follow. */
export const oldestPhones = ['ios12.2', 'chrome69']

/** The JavaScript that they can read. With one newer letter the app stays white there. */
export const ecmaVersion = 2019
