import type { Article } from '@/common/api/articles'

export const picturesOf = ({ thumbnailPic }: Article) => typeof thumbnailPic === 'string' ? thumbnailPic.split(',').filter(Boolean) : []
