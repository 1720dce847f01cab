export default {
  'pages/store/index': 'id=2',
  'pages/store/preview': 'id=store-3',
  'pages/public/account/supperAppLogin': '',
  'pages/public/account/bindRecommender': '',
  'pages/public/realName/index': '',
  'pages/user/collect/index': '',
  'pages/user/footmark': '',
  'pages/user/feedback': '',
  'pages/newcomers/index': 'pageTitle=31',
  'pages/seckill/seckill': '',
}
