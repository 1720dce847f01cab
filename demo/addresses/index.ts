/*
 * Keeps each visitor's address book: a few known receivers for the demo's shopper, an empty list
 * for a newcomer. Adding and changing both pass through `check` and then `record`, which fills in
 * region ids and coordinates, and end in `makeDefault` if the entry is marked as default, so that
 * no two receivers are. The functions work on the stored objects themselves, not on copies.
 */
import type { ReceivingAddress } from '../../src/common/api/address'
import type { Plain } from '../../src/common/utils/code'
import type { World } from '../world'
import { locate } from '../maps/search'
import { Refusal } from '../routes'
import { defineState, isNewcomer } from '../world'
import { splitRegions } from './regions'

type Receiver = Required<Plain<ReceivingAddress>> & { id: string }

const most = 20

type Entry = Pick<Receiver, 'name' | 'phone' | 'nameExt' | 'address'> & Partial<Receiver>

/** The record of what a shopper has entered. The server finds out itself what they did not say. */
function record({ name, phone, countryArea = '86', nameExt, address, labelName = '', isDefaul, latitude, longitude, ...ids }: Entry, id: string): Receiver {
  // Region ids are looked up by name, so `nameExt` has to begin with names from the list of that
  // calling code.
  const { regions } = splitRegions(nameExt, countryArea)
  // Ids that came with the entry are taken as a set, going by `proId` alone. A level that is
  // missing either way ends up as 0.
  const [proId, cityId, areaId, townId] = ids.proId ? [ids.proId, ids.cityId, ids.areaId, ids.townId] : regions.map(region => region.id)
  const point = locate(nameExt + address)
  return {
    id,
    name,
    phone,
    countryArea: String(countryArea),
    proId: Number(proId ?? 0),
    cityId: Number(cityId ?? 0),
    areaId: Number(areaId ?? 0),
    townId: Number(townId ?? 0),
    nameExt,
    address,
    labelName,
    isDefaul: Number(isDefaul) === 1 ? 1 : 0,
    latitude: Number(latitude ?? point.lat),
    longitude: Number(longitude ?? point.lng),
  }
}

const known: Entry[] = [
  { name: '小满', phone: '13800138000', nameExt: '湖南省 长沙市 岳麓区 稻香镇', address: '云麓花园 3 栋 1204', labelName: '家', isDefaul: 1 },
  { name: '陈阿姨', phone: '13900139000', nameExt: '浙江省 杭州市 西湖区 翠苑街道', address: '文三路 88 号' },
  { name: '林知夏', phone: '61234567', countryArea: '852', nameExt: '香港岛 中西区 上环', address: '荷李活道 126 号 9 楼', labelName: '公司' },
]

const bookOf = defineState(world => ({
  receivers: isNewcomer(world) ? [] : known.map((entry, index) => record(entry, String(index + 1))),
  count: known.length,
}))

export const receiversOf = (world: World) => bookOf(world).receivers

export const receiverById = (world: World, id: unknown) => receiversOf(world).find(receiver => receiver.id === String(id))

/**
 * For callers that cannot go on without the receiver; `receiverById` leaves a miss to its caller.
 */
export function knownReceiver(world: World, id: unknown) {
  const receiver = receiverById(world, id)
  if (!receiver)
    throw new Refusal('收货地址不存在')
  return receiver
}

/**
 * Compares by identity, so `chosen` must be the object from the list. A copy would leave no
 * default at all.
 */
export function makeDefault(world: World, chosen: Receiver) {
  for (const receiver of receiversOf(world))
    receiver.isDefaul = receiver === chosen ? 1 : 0
}

function check({ name, phone, nameExt, address }: Partial<Entry>) {
  if (!name || !phone || !nameExt || !address)
    throw new Refusal('请填写完整的收货信息')
  // Digits only, which lets 61234567 through and refuses a number with a plus sign, spaces or
  // dashes.
  if (!/^\d{5,15}$/.test(phone))
    throw new Refusal('联系电话格式不正确')
}

export function addReceiver(world: World, entry: Entry) {
  check(entry)
  const book = bookOf(world)
  if (book.receivers.length >= most)
    throw new Refusal(`最多保存 ${most} 个收货地址`)
  // The counter starts at 3 and never goes down, so the first added receiver gets id 4 and a
  // removed one's id is not given out again.
  const receiver = record(entry, String(++book.count))
  book.receivers.push(receiver)
  if (receiver.isDefaul)
    makeDefault(world, receiver)
}

export function changeReceiver(world: World, entry: Entry) {
  const receiver = knownReceiver(world, entry.id)
  check(entry)
  // Overwrites the stored object in place, keeping its id and its position. Optional fields that
  // the entry leaves out fall back to their defaults instead of keeping the old values.
  Object.assign(receiver, record(entry, receiver.id))
  if (receiver.isDefaul)
    makeDefault(world, receiver)
}

export function removeReceiver(world: World, id: unknown) {
  // Refusing an unknown id first matters: `indexOf` would give -1, and `splice` would then remove
  // the last receiver.
  const receiver = knownReceiver(world, id)
  receiversOf(world).splice(receiversOf(world).indexOf(receiver), 1)
}
