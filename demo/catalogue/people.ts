import { picture } from '../pictures'

const nicknames = ['晚风', '小鹿乱撞', '林间有光', '豆沙包', '一颗柠檬', '阿May', '慢慢来', '山有木兮', '橘猫的铲屎官', '桂花载酒', '南风知我意', '爱喝汤的小周', 'Echo', '雨后初晴', '糖炒栗子', '北北', '老陈', '一只兔子', '月亮不营业', '青柠', '大橙子妈妈', '木木', '星期八', '小杜同学', '安之']
const animals = ['panda', 'fox', 'koala', 'penguin', 'rabbit-face', 'cat-face', 'dog-face', 'hamster', 'bear', 'owl', 'tiger-face']

/** Other shoppers: the same number is always the same one. Some never set a picture. */
export function shopper(number: number) {
  return {
    name: nicknames[number % nicknames.length],
    photo: number % 5 === 4 ? '' : picture(animals[number % animals.length], 'sky', 120, 120),
  }
}
