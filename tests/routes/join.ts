export default {
  'pages/store/join/index': '',
  'pages/store/join/type': '',
  'pages/store/join/join': 'type=2&joinType=1',
  'pages/store/join/success': 'type=success',
  'pages/store/join/txt': 'id=BusRegister',
  'pages/store/join/selectJinqianbaBank': '',
  'pages/store/join/selectJinqianbaBranchBank': 'bankCode=901',
  'pages/store/map': '',
}
