import { $t } from '@/common/messages'
import { $toast } from '@/common/utils/feedback'
// #ifdef H5
import { openApp } from './open-app.h5'
// #endif

interface Destination {
  /** Longitude first. */
  location: (number | string)[]
  title: string
  address?: string
}

type MapLink = (latitude: string, longitude: string, title: string) => string

/** How each map app is opened at a point, in the order of the sheet. */
const mapApps: { name: string, android: MapLink, ios: MapLink }[] = [
  {
    name: 'nearby.TMap',
    android: (latitude, longitude, title) => `qqmap://map/marker?marker=coord:${latitude},${longitude};title:${title}`,
    ios: (latitude, longitude, title) => `qqmap://map/geocoder?coord=${latitude},${longitude}&title=${title}`,
  },
  {
    name: 'nearby.BMap',
    android: (latitude, longitude, title) => `baidumap://map/marker?location=${latitude},${longitude}&title=${title}&coord_type=gcj02&src=andr.baidu.openAPIdemo`,
    ios: (latitude, longitude, title) => `baidumap://map/marker?location=${latitude},${longitude}&title=${title}&content=${title}&src=ios.baidu.openAPIdemo&coord_type=gcj02`,
  },
  {
    name: 'nearby.AMap',
    android: (latitude, longitude, title) => `androidamap://viewMap?sourceApplication=appname&poiname=${title}&lat=${latitude}&lon=${longitude}&dev=0`,
    ios: (latitude, longitude, title) => `iosamap://viewMap?sourceApplication=applicationName&poiname=${title}&lat=${latitude}&lon=${longitude}&dev=0`,
  },
]

/** Lets the user choose one of the map apps. */
function chooseMapApp(choose: (index: number) => void) {
  const names = mapApps.map(({ name }) => $t(name))
  // #ifdef APP-PLUS
  plus.nativeUI.actionSheet(
    { title: $t('nearby.selectApp'), cancel: $t('common.取消'), buttons: names.map(title => ({ title })) },
    ({ index }) => choose(index - 1), // the cancel button is number 0
  )
  // #endif
  // #ifndef APP-PLUS
  uni.showActionSheet({ title: $t('nearby.selectApp'), itemList: names, success: ({ tapIndex }) => choose(tapIndex) })
  // #endif
}

function openMapApp(address: string) {
  const sayMissing = () => $toast($t('nearby.本机未安装指定的地图应用'))
  // #ifdef APP-PLUS
  plus.runtime.openURL(address, sayMissing)
  // #endif
  // #ifdef H5
  openApp(address, sayMissing)
  // #endif
}

/** Hands a place over to one of the phone's map apps. */
export function useOpenNavigation() {
  async function openNavigation({ location: [longitude, latitude], title }: Destination) {
    chooseMapApp((index) => {
      const app = mapApps[index]
      if (!app)
        return
      const link = uni.getSystemInfoSync().platform === 'android' ? app.android : app.ios
      // A name may hold characters that mean something in a URL
      const [latitudeText, longitudeText, titleText] = [latitude, longitude, title].map(encodeURIComponent)
      openMapApp(link(latitudeText, longitudeText, titleText))
    })
  }
  return { openNavigation }
}
