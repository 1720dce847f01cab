import type { Routes } from '../routes'
import { account } from './account'
import { catalogue } from './catalogue'
import { startUp } from './start-up'
import { stores } from './stores'

/** Every operation of the demo tenant. One module for each area, beside the data it serves. */
export const areas: Routes[] = [
  startUp,
  account,
  catalogue,
  stores,
]
