/*
 * Builds the list and the detail page of nearby stores, which are those of type 2. Both start from
 * `basics`, which joins a store with its place on the map and its reviews; the detail page adds
 * pictures and opening hours, the list adds goods and beer cards. The pictures are drawn once on
 * loading, while distances and review counts are worked out for each request.
 */
import type { NearbyStore } from '../../src/common/api/nearby'
import type { Plain } from '../../src/common/utils/code'
import type { Store } from '../catalogue/stores'
import type { DemoRequest } from '../routes'
import { hasCollected } from '../catalogue/collections'
import { listRecord } from '../catalogue/records'
import { findGoods } from '../catalogue/search'
import { storeById, stores } from '../catalogue/stores'
import { poster } from '../decoration/posters'
import { beerCardsSold } from '../machines/card-sales'
import { toPoint } from '../maps/ground'
import { placesAround } from '../maps/search'
import { isShopper, Refusal } from '../routes'
import { premisesOf } from './places'
import { storeReviews } from './reviews'

const nearbyStores = stores.filter(({ type }) => type === 2)

export function nearbyStoreAsked(id: unknown) {
  const store = storeById(id)
  // A missing store fails this test as well as one of another type, so that `storeDetail` can
  // count on an entry in `pictures`.
  if (store?.type !== 2)
    throw new Refusal('店铺不存在')
  return store
}

const grounds: [string, string][] = [['#ffb36b', '#f2672a'], ['#7cc7a1', '#2f8f6b'], ['#8fb4f5', '#5470d6']]

/** Drawn at start, so that they can be fetched by a page that was open before a restart. */
const pictures = new Map(nearbyStores.map(({ id, name, description }) => {
  const { art } = premisesOf(id)
  const ground = (i: number) => grounds[(Number(id) + i) % grounds.length]
  const paper = (kind: string, title: string) =>
    poster(`store-${id}-${kind}`, 750, 520, {
      ground: ['#fffdf5', '#f3e6c4'],
      ink: '#8a5a1c',
      centred: true,
      title,
      subtitle: `${name}（演示样张）`,
      art: [['scroll', 50, 64, 40]],
    })
  // Each photo shows its own emoji large and the next two small, wrapping round at the end of
  // `art`. The share picture uses `art[1]` and the detail page `photos[1]`, so premises need at
  // least two.
  return [id, {
    photos: art.map((emoji, i) => poster(`store-${id}-${i}`, 692, 394, {
      ground: ground(i),
      art: [[emoji, 50, 50, 62], [art[(i + 1) % art.length], 20, 66, 30, -12], [art[(i + 2) % art.length], 81, 36, 26, 14]],
    })),
    share: poster(`store-${id}-share`, 580, 580, { ground: ground(0), centred: true, subtitle: description.split(/[，。]/)[0], art: [[art[1], 50, 56, 42]] }),
    licences: [paper('licence', '营业执照'), ['110', '140', '150'].includes(premisesOf(id).industry) ? paper('permit', '食品经营许可证') : ''],
  }]
}))

/** The town's places as seen from where the request was made. */
function placesSeen({ headers: { latitude, longitude } }: DemoRequest) {
  // A latitude that is missing, unreadable or 0 puts the visitor at the town's origin.
  return placesAround(Number(latitude) ? { lat: Number(latitude), lng: Number(longitude) } : toPoint({ x: 0, y: 0 }))
}

function basics(request: DemoRequest, store: Store, places = placesSeen(request)) {
  // A store without a place of its own rents a unit of the shopping centre
  const place = places.find(({ title }) => title === store.name) ?? places.find(({ title }) => title === '望溪生活广场')!
  // The score is the store's fixed one, whereas the count includes the visitor's own reviews. The
  // address loses its province and town: '湖南省长沙市稻香镇云麓路 1 号' becomes '长沙市云麓路 1 号'.
  return {
    id: store.id,
    name: store.name,
    logo: store.logo,
    averageScore: store.scores[0],
    evaluateCount: storeReviews(request.world, store).length,
    licenseAddrText: place.address.replace(/^.+?(?:省|自治区)|稻香镇/g, ''),
    distance: place._distance,
    location: `${place.location.lng},${place.location.lat}`,
  } satisfies Plain<NearbyStore>
}

/** Ids of the account pay modes that a store accepts. */
export const acceptedAccounts = ({ id }: Store) => id === '48' ? '' : '1'

export function storeDetail(request: DemoRequest, store: Store) {
  const { photos, share, licences: [licenseImg, licenseImgTwo] } = pictures.get(store.id)!
  const [beginTime, endingTime] = premisesOf(store.id).hours.split('-')
  return {
    ...basics(request, store),
    payStrategyId: acceptedAccounts(store),
    evaluateCountPhoto: storeReviews(request.world, store).filter(({ photos }) => photos).length,
    licenseImg,
    licenseImgTwo,
    beginTime,
    endingTime,
    shopkeeperTelephone: `40000010${store.id}`,
    realScenePhoto: photos.join(','),
    description: `<p>${store.description}</p><p><img src="${photos[1]}"></p><p>门口可以停自行车，店内有免费无线网络。节假日照常营业。</p>`,
    hasCollected: isShopper(request) ? hasCollected(request.world, '2', store.id) : 0,
    hasCustomShare: 1,
    customShareImg: share,
  } satisfies Plain<NearbyStore>
}

/** Whether a store is open at some time between two hours of the day. */
function isOpenWithin(store: Store, from: number, to: number) {
  // Hours become fractions, so '09:30-21:00' gives 9.5 and 21. The slices need two-digit hours.
  const [opens, closes] = premisesOf(store.id).hours.split('-').map(time => Number(time.slice(0, 2)) + Number(time.slice(3)) / 60)
  // A closing time that is not after the opening one lies past midnight: '17:00-02:00' is split
  // into 17 to 24 and 0 to 2.
  const spans = closes > opens ? [[opens, closes]] : [[opens, 24], [0, closes]]
  // The window is at least an hour long, so that asking from 9 to 9 looks at 9 to 10. A store that
  // closes exactly at `from` does not count.
  return spans.some(([start, end]) => start < Math.max(to, from + 1) && end > from)
}

export function findStores(request: DemoRequest) {
  const { world, data: { industry, keyword = '', authCardBeer, orderByType, orderByCollation, beginTime = 0, endingTime = 24 } } = request
  // Looked up once and handed to `basics`, which would otherwise search the places again for each
  // store.
  const places = placesSeen(request)
  const found = nearbyStores
    .map(store => ({ store, premises: premisesOf(store.id), goods: findGoods(world, { storeId: store.id }, 2), ...basics(request, store, places) }))
    .filter(({ store, premises, goods }) =>
      (!industry || premises.industry === String(industry))
      && (!Number(authCardBeer) || premises.beerCards)
      && [store, ...goods].some(({ name }) => name.includes(String(keyword).trim()))
      && isOpenWithin(store, Number(beginTime), Number(endingTime)))

  const measures: Record<string, (row: typeof found[number]) => number> = {
    2: ({ goods, evaluateCount }) => goods.reduce((sum, { sold }) => sum + sold, evaluateCount),
    3: row => row.averageScore,
    4: row => row.distance,
    5: row => row.premises.perHead,
  }
  // Without a known sort type, nearness and score are weighed together: 1000 of distance cost as
  // much as one point. A store at 1200 with 4.8 gives -3.6 and precedes one at 300 with 3.7, which
  // gives -3.4.
  const measure = measures[orderByType] ?? (row => row.distance / 1000 - row.averageScore)
  // Ascending unless `orderByCollation` is 2, which turns the fallback order round, too. `goods`,
  // `premises` and `location` are taken out of `row` so that they do not reach the response whole.
  return found
    .sort((a, b) => (measure(a) - measure(b)) * (Number(orderByCollation) === 2 ? -1 : 1))
    .map(({ store, premises: { beerCards }, goods, location: _, ...row }) => ({
      ...row,
      payStrategy: acceptedAccounts(store) && (Number(store.id) % 3 ? '余额' : '余额,Pelin券'),
      products: goods.slice(0, 8).map(product => listRecord(world, product)).map(({ id, coverImg, name, price }) => ({ id, coverImg, name, price })),
      authCardBeer: beerCards ? 1 : 0,
      beerCardLimit: beerCards?.[0],
      beerBuyCount: beerCards && beerCardsSold(world, store.id),
    } satisfies Plain<NearbyStore>))
}
