import type { CountryArea } from '@/common/api/user'
import { expect, it, vi } from 'vitest'
import { useUpdateImg } from '@/components/form/upload-grid/use-update-img'
import { firstCountry } from '@/pages/user/receivingAddress/address-rules'
import { phone } from './uni'

it.each([
  ['the shopper\'s', '852', '852'],
  ['none, when the shopper\'s is not served', '81', ''],
  ['the first one', '', '86'],
])('a new address begins with a country: %s', (_, ofShopper, expected) => {
  const countries = ['86', '852'].map(countryArea => ({ countryArea }) as CountryArea)
  expect(firstCountry(countries, ofShopper)).toBe(expected)
})

/** Lets the user choose these pictures, and the server take all but some. */
function choose(paths: string[], refused: string[] = []) {
  phone.storage.set('token', 'x')
  uni.getSystemInfoSync = vi.fn(() => ({ platform: 'ios' })) as any
  uni.chooseImage = vi.fn(async () => ({ tempFilePaths: paths, tempFiles: paths.map(path => ({ path, size: 1 })) })) as any
  uni.uploadFile = vi.fn(({ filePath, success, fail }: any) => refused.includes(filePath)
    ? fail({ errMsg: 'uploadFile:fail' })
    : success({ data: JSON.stringify({ code: 200, msg: '', data: { url: `/stored/${filePath}` } }) })) as any
}

it('stores pictures one after the other, until one fails', async () => {
  const { imgList, underway, addImgList, update } = useUpdateImg(3)
  addImgList('/old/1.png,/old/2.png')
  choose(['a', 'b', 'c'], ['b'])
  await update(3)
  expect(imgList.map(({ url }) => url)).toEqual(['/old/1.png', '/old/2.png', '/stored/a'])
  expect(uni.uploadFile).toHaveBeenCalledTimes(2)
  expect(underway.value).toEqual([])

  addImgList(['/old/3.png'], true)
  expect(imgList.map(({ url }) => url)).toEqual(['/old/3.png'])
})

it('keeps the one picture that it has until another is stored', async () => {
  const { imgList, update } = useUpdateImg()
  choose(['a'])
  await update()
  choose(['b'], ['b'])
  await update()
  expect(imgList).toMatchObject([{ url: '/stored/a', path: 'a' }])
  choose(['c'])
  await update()
  expect(imgList).toMatchObject([{ url: '/stored/c', path: 'c' }])
})
