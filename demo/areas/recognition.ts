import type { IdCardOcr, LicenseOcr } from '../../src/common/api/recognition'
import type { Routes } from '../routes'
import { cardOnPhoto } from '../account/identity'
import { fileOf } from '../files'
import { Refusal } from '../routes'

/** The demo's file host is its own origin, so a link may come without one. */
function fetchPhoto(link: unknown) {
  if (!fileOf(String(link).replace(/^(?:https?:\/\/[^/]+)?\//, '')))
    throw new Refusal('图片无法识别，请重新上传')
}

const idCard = {
  face: { ...cardOnPhoto, sex: '女', address: '湖南省长沙市岳麓区云麓路 18 号' },
  back: { start_date: '20160608', end_date: '20360608' },
} satisfies Record<string, IdCardOcr>

const license = { name: '长沙小满食品有限公司', reg_num: '91430104MA4DEM0001', establish_date: '20180315', valid_period: '20480314' } satisfies LicenseOcr

/** Reading documents. Whatever a photo shows, the demo sees its shopper's papers in it. */
export const routes: Routes = {
  'POST system/api/ocr/idcard': ({ data: { imgFile, side } }) => {
    fetchPhoto(imgFile)
    if (side !== 'face' && side !== 'back')
      throw new Refusal('请指定证件的正反面')
    return { data: side === 'face' ? idCard.face : idCard.back }
  },
  'POST system/api/ocr/license': ({ data }) => {
    fetchPhoto(data.imgFile)
    return { data: license }
  },
}
