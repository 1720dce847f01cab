/*
 * Answers the settings pages: languages, app version, file upload, profile changes and the payment
 * password. An upload stores the file and returns its url, which a later profile change can send
 * as the photo. Changes are written straight to the shopper of the request's world.
 */
import type { Service } from '../decoration/services'
import type { Routes } from '../routes'
import { shopperOf } from '../account/shopper'
import { toPage } from '../decoration/links'
import { fileOf, storeFile } from '../files'
import { guest, Refusal } from '../routes'

/**
 * The fields a profile request may write. Anything else in the request is ignored, so phone or
 * payPassword cannot be changed this way.
 */
const changeable = ['nickname', 'photo', 'userSex', 'userBirthday'] as const

/** What a shopper changes in their profile, and the languages of the shop. */
export const routes: Routes = {
  'GET system/api/page/tmplate/lang': guest(() => ({
    data: [
      { countryCode: 'zh_CN', countryName: '简体中文' },
      { countryCode: 'zh_HK', countryName: '繁體中文' },
      { countryCode: 'en_US', countryName: 'English' },
    ],
  })),

  'GET system/api/basics/app/version/info': guest(() => ({ data: { appVersion: '1.0.0', appVersionMsg: '' } })),

  'POST system/api/file/upload': ({ files: { file }, headers }) => {
    if (!file)
      throw new Refusal('没有收到文件')
    // The domain comes from the request's own Host header, so the link works under whatever
    // address the client used to reach the demo.
    return { data: { url: storeFile(file.name, file), domain: `http://${headers.host}` } }
  },

  'POST customer/api/edit/info': ({ world, data }) => {
    // The first character, the slash of a path, is cut off before the file is looked up. An empty
    // photo skips the lookup and can clear the picture.
    if (data.photo && !fileOf(String(data.photo).slice(1)))
      throw new Refusal('请上传头像图片') // the owner of another host would learn who sees it
    // Fields that the request leaves out keep their value, while one sent empty is stored as an
    // empty string.
    for (const field of changeable.filter(name => name in data))
      shopperOf(world)[field] = String(data[field])
    return { msg: '修改成功' }
  },

  'PUT customer/api/updatePayword': ({ world, data: { username, paywode, validcode } }) => {
    if (validcode !== '123456')
      throw new Refusal('验证码不正确')
    if (username !== shopperOf(world).phone)
      throw new Refusal('手机号与账号不符')
    // The flag is set together with the password, so the two cannot disagree.
    Object.assign(shopperOf(world), { payPassword: paywode, isPayword: true })
    return { msg: '修改成功' }
  },
}

export const services: Service[] = [
  { group: 'account', text: '账号设置', icon: 'user-setting-line', link: toPage('/pages/public/setting/index') },
  { group: 'account', text: '支付密码', icon: 'lock-line', link: toPage('/pages/public/setting/pay-pwd') },
]
