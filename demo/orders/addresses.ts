/*
 * Keeps two sample receivers and finds one by its id.
 */
import type { World } from '../world'

export interface Receiver { id: string, name: string, phone: string, nameExt: string, address: string, isDefaul: 0 | 1 }

export const receivers: Receiver[] = [
  { id: '1', name: '小满', phone: '13800138000', nameExt: '湖南省 长沙市 岳麓区', address: '云麓花园 3 栋 1204', isDefaul: 1 },
  { id: '2', name: '陈阿姨', phone: '13900139000', nameExt: '浙江省 杭州市 西湖区', address: '文三路 88 号', isDefaul: 0 },
]

/**
 * The world is ignored, as all visitors share one list. Ids compare as strings, so 1 finds '1'; an
 * unknown id gives undefined.
 */
export const receiverById = (_: World, id: unknown) => receivers.find(receiver => receiver.id === String(id))
