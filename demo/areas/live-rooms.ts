/*
 * Serves a fixed list of live rooms by page, the same for every world, and offers the link to the
 * page that shows them.
 */
import type { LiveRoom } from '../../src/common/api/live-rooms'
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { toPage } from '../decoration/links'
import { picture } from '../pictures'
import { paged } from '../routes'

/**
 * Ids follow the position, from 1 to 4, so adding a room anywhere but at the end changes the ids
 * of those after it.
 */
const rooms = [
  ['果园现摘，带你看今年的第一批草莓', '禾野小集 · 阿禾', picture('strawberry', 'rose', 300, 300)],
  ['晚八点厨房：十五分钟三道快手菜', '灶边记 · 老周', picture('pot-of-food', 'cream', 300, 300)],
  ['换季护肤答疑，敏感肌专场', '澄肌研究室 · 小澄', picture('lotion-bottle', 'lilac', 300, 300)],
  ['卧室焕新，四件套面料怎么选', '棉上云间 · 云朵', picture('bed', 'sky', 300, 300)],
].map(([name, anchorName, coverImg], i): LiveRoom => ({ roomid: i + 1, name, anchorName, coverImg }))

export const routes: Routes = {
  'GET customer/api/live/rooms': ({ data }) => paged(rooms, data),
}

export const services: Service[] = [{ group: 'content', text: '直播中心', icon: 'video-line', link: toPage('/pages/liveBroadcast/index') }]
