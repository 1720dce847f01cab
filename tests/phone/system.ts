import process from 'node:process'

/** The phone that the tests play: an iPhone where WebKit draws its views, and an Android phone elsewhere. */
export const isIPhone = process.env.ENGINE === 'webkit'

export const system = isIPhone ? { name: 'iOS', version: '18.5' } : { name: 'Android', version: '13' }
