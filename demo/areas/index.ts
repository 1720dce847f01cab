import type { Routes } from '../routes'
import { account } from './account'
import { activities } from './activities'
import { addresses } from './addresses'
import { auth } from './auth'
import { cart } from './cart'
import { catalogue } from './catalogue'
import { checkout } from './checkout'
import { collections } from './collections'
import { coupons } from './coupons'
import { decoration } from './decoration'
import { forms } from './forms'
import { maps } from './maps'
import { news } from './news'
import { orders } from './orders'
import { pay } from './pay'
import { reviews } from './reviews'
import { settings } from './settings'
import { sharing } from './sharing'
import { startUp } from './start-up'
import { stores } from './stores'

/** Every operation of the demo tenant. One module for each area, beside the data it serves. */
export const areas: Routes[] = [
  startUp,
  account,
  auth,
  settings,
  cart,
  catalogue,
  checkout,
  stores,
  activities,
  addresses,
  collections,
  coupons,
  decoration,
  forms,
  maps,
  news,
  orders,
  pay,
  reviews,
  sharing,
]
