import { classesOn, dayFromNow, staff } from '../../demo/booking/services'

const day = dayFromNow(1)
const [member] = staff

export default {
  'pages/systemPay/nearby/goods/index': 'id=9006',
  'pages/classify/reservation/index': 'skuId=900601&qty=1',
  'pages/classify/reservation/cardList': 'skuId=900701&id=6104',
  'pages/systemPay/nearby/reservation/previewOrder': `skuId=900601&qty=1&appointmentType=1&staffId=${member.id}&wordTime=${day}&classId=${classesOn(member, day)[0].id}`,
  'pages/order/reservation/index': '',
  'pages/order/reservation/details': 'id=8104',
  'pages/order/reservation/info': 'id=8105',
  'pages/order/reservation/comment': 'id=8103',
  'pages/user/timeCard/index': '',
  'pages/user/timeCard/serviceList': 'carId=2305',
}
