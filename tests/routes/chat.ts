export default {
  'pages/public/msg/index': '',
  'pages/public/msg/sys-msg-list': 'type=2',
  'pages/public/msg/sys-msg-detail': 'id=1',
  'pages/public/msg/detail': 'user=500002&bId=800002&sId=2&gId=2001',
  'pages/public/msg/chat': '',
}
