import { block, gap } from './editor'
import { toCategory } from './links'
import { poster } from './posters'

/** A tab of the shop's own: reading matter, and what it is about. */
export const discover = [
  block('page'),
  gap(),
  block('imgAdvert', {
    swiperImgList: [
      { url: poster('reading', 343, 394, { ground: ['#7fc8a9', '#2f8f73'], centred: true, title: '好物指南', subtitle: '挑得明白', art: [['open-book', 50, 66, 40, -6]] }), link: toCategory('20') },
      { url: poster('tea', 343, 394, { ground: ['#d9b98c', '#9c7146'], centred: true, title: '午后三点', subtitle: '泡一壶茶', art: [['teapot', 50, 66, 40]] }), link: toCategory('30') },
    ],
    imgList: [
      { url: poster('balcony', 343, 188, { ground: ['#eaf6ec', '#c4e6cf'], ink: '#226048', title: '阳台书房', art: [['potted-plant', 80, 56, 66]] }), link: toCategory('40') },
      { url: poster('cats', 343, 188, { ground: ['#fff0df', '#ffd9ae'], ink: '#7a4a17', title: '毛孩子', art: [['cat-face', 80, 56, 62]] }), link: toCategory('80') },
    ],
  }),
  gap(),
  block('information', { layoutType: 2, reachBottom: true }),
]
