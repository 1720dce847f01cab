import type { Article } from '@/common/api/articles'
import { placeholderName } from '@/common/decoration'

export function picturesOf({ title, thumbnailPic }: Article) {
  if (title === placeholderName)
    return ['', '']
  return typeof thumbnailPic === 'string' ? thumbnailPic.split(',').filter(Boolean) : []
}
