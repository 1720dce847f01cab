import type { Article } from '@/common/api/articles'

/** An article without an id holds the room of one that has not come yet. */
export function picturesOf({ id, thumbnailPic }: Article) {
  if (!id)
    return ['', '']
  return typeof thumbnailPic === 'string' ? thumbnailPic.split(',').filter(Boolean) : []
}
