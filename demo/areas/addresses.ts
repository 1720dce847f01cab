/*
 * Keeps the shopper's address book and looks up regions for address forms. The address routes hand
 * the request's world to the receiver functions, which hold the rules, and add a message where
 * something changed. The split route turns a pasted address and a map point into form fields, and
 * the region routes are open to guests.
 */
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { addReceiver, changeReceiver, knownReceiver, makeDefault, receiversOf, removeReceiver } from '../addresses'
import { provincesOf, regionsIn, splitRegions } from '../addresses/regions'
import { toPage } from '../decoration/links'
import { placesAround } from '../maps/search'
import { guest } from '../routes'

/** A shopper's address book, and the regions that addresses lie in. */
export const routes: Routes = {
  'GET customer/api/addr': ({ world }) => ({ data: receiversOf(world) }),
  'GET customer/api/addr/:id': ({ world, params }) => ({ data: knownReceiver(world, params.id) }),

  'POST customer/api/addr': ({ world, data }) => {
    addReceiver(world, data as Parameters<typeof addReceiver>[1])
    return { msg: '添加成功' }
  },
  'PUT customer/api/addr': ({ world, data }) => {
    changeReceiver(world, data as Parameters<typeof changeReceiver>[1])
    return { msg: '修改成功' }
  },
  'PUT customer/api/addr/settingDegault/:id': ({ world, params }) => {
    // The id is resolved to a receiver first, since makeDefault takes the receiver itself.
    makeDefault(world, knownReceiver(world, params.id))
    return { msg: '设置成功' }
  },
  'DELETE customer/api/addr/delete/:id': ({ world, params }) => {
    removeReceiver(world, params.id)
    return { msg: '删除成功' }
  },

  'POST customer/api/addr/split': ({ data: { address, location } }) => {
    const { regions, rest } = splitRegions(address)
    // The location is one string with the latitude first: "31.2,121.4" gives lat 31.2 and lng
    // 121.4.
    const [lat, lng] = location.split(',').map(Number)
    const [place] = placesAround({ lat, lng })
    // The place's title is appended only when its _distance is under 5; at exactly 5 the village
    // is the rest of the address alone.
    return { data: { nameExt: regions.map(({ name }) => name).join(' '), village: place._distance < 5 ? `${rest} ${place.title}` : rest } }
  },

  'GET system/api/address/province': guest(({ data }) => ({ data: provincesOf(data.countryCode) })),
  'GET system/api/address/tree/:id': guest(({ params }) => ({ data: regionsIn(params.id) })),
}

export const services: Service[] = [
  { group: 'shopping', text: '收货地址', icon: 'location-line', link: toPage('/pages/user/receivingAddress/index') },
]
