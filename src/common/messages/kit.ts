import { setLocale } from 'sard-uniapp/components/locale'
import enUS from 'sard-uniapp/components/locale/lang/en-US'
import zhCN from 'sard-uniapp/components/locale/lang/zh-CN'

/** The kit has no table for Hong Kong. These are the texts that its controls show by themselves. */
const zhHK = {
  ...zhCN,
  actionSheet: { cancel: '取消' },
  calendar: { ...zhCN.calendar, abbrWeeks: { 0: '週日', 1: '週一', 2: '週二', 3: '週三', 4: '週四', 5: '週五', 6: '週六' }, start: '開始', end: '結束' },
  cascader: { pleaseSelect: '請選擇', error: '請求失敗，點擊重新加載', noData: '暫無數據' },
  cropImage: { confirm: '確定', cancel: '取消' },
  datetimePicker: { y: '年', M: '月', d: '日', h: '時', m: '分', s: '秒' },
  dialog: { confirm: '確定', cancel: '取消' },
  empty: { noData: '暫無數據' },
  loadMore: { incompleteText: '點擊加載更多', loadingText: '加載中...', completeText: '沒有更多了', errorText: '請求失敗，點擊重新加載' },
  pagination: { previous: '上一頁', next: '下一頁' },
  readMore: { fold: '收起', unfold: '展開' },
  select: { ...zhCN.select, selectAll: '選擇所有', clearSelect: '清空選擇' },
  shareSheet: { cancel: '取消' },
  signature: { confirm: '確定', clear: '清空', cancel: '取消' },
}

const tables: Record<string, object> = { zh_HK: zhHK, en_US: enUS }

/** The language of the kit's own texts. */
export const setKitLocale = (code: string) => setLocale(tables[code] ?? zhCN)
