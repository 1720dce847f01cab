import type { Routes } from '../routes'
import { startUp } from './start-up'

/** Every operation of the demo tenant. One module for each area, beside the data it serves. */
export const areas: Routes[] = [
  startUp,
]
