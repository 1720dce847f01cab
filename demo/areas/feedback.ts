/*
 * Checks feedback and acknowledges it without storing it; blank text or an unknown picture is
 * refused.
 */
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { toPage } from '../decoration/links'
import { fileOf } from '../files'
import { Refusal } from '../routes'

/** What shoppers tell the shop. Nobody of the demo reads it. */
export const routes: Routes = {
  'POST system/api/opinion': ({ data: { content, urls } }) => {
    if (!String(content ?? '').trim())
      throw new Refusal('请填写反馈内容')
    // Pictures are optional and come as one comma-separated string. Each path loses its first
    // character before the lookup, and one unknown file refuses the whole message.
    if (urls && !String(urls).split(',').every(path => fileOf(path.slice(1))))
      throw new Refusal('图片不存在，请重新上传')
    return {}
  },
}

export const services: Service[] = [
  { group: 'account', text: '意见反馈', icon: 'chat-3-line', link: toPage('/pages/user/feedback') },
]
