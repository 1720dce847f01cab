export default {
  'pages/tools/agency/index': '',
  'pages/tools/agency/agreement': '',
  'pages/tools/agency/history': '',
  'pages/tools/credit/index': '',
  'pages/tools/credit/rule': '',
  'pages/dataPanel/index': '',
  'pages/charts/consume': '',
  'pages/charts/queue': '',
  'pages/charts/report': '',
}
