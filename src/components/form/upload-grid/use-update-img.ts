import { computed, reactive, ref } from 'vue'
import { uploadFile } from '@/common/api/system'
import { successCodes } from '@/common/constants'
import { tellFailure } from '@/common/hooks/use-submit'
import { chooseImageWithPermission } from '@/common/utils/permission'
import { $fullLink } from '@/common/utils/tools'

export interface UploadedPicture {
  id: number
  /** Its path on the file host: what a page sends on. */
  url: string
  /** What is shown: the file on the phone, or the picture's address. */
  path: string
}

let count = 0

const nameOf = (url: string, path: string): UploadedPicture => ({ id: ++count, url, path })

/** Pictures that are stored as soon as they are chosen, up to `max`. */
export function useUpdateImg(max = 1) {
  const imgList = reactive<UploadedPicture[]>([])
  /** Pictures on their way, in the order in which they were chosen. */
  const underway = ref<string[]>([])
  const held = computed(() => imgList.length + underway.value.length)

  /** Lets the user choose up to `count` pictures, and stores them one after the other. A failure ends it. */
  async function update(count = max) {
    const chosen = await chooseImageWithPermission({ count: count || max, sizeType: ['compressed'] }).catch(() => undefined) // he gave up
    if (!chosen)
      return
    underway.value = chosen.tempFiles.map(({ tempFilePath }) => tempFilePath).slice(0, count || max)
    try {
      for (const path of [...underway.value]) {
        const { code, data } = await uploadFile(path)
        underway.value.shift()
        if (!successCodes.includes(code))
          continue
        if (max === 1)
          imgList.length = 0
        imgList.push(nameOf(data.url, path))
      }
    }
    catch (reason) {
      tellFailure(reason)
    }
    finally {
      underway.value = []
    }
  }

  /** Shows pictures that were stored before: their paths as a list, or joined by commas. */
  function addImgList(urls: string | string[], replaces = false) {
    if (replaces)
      imgList.length = 0
    const list = typeof urls === 'string' ? urls.split(',') : urls
    imgList.push(...list.filter(Boolean).map(url => nameOf(url, $fullLink(url))))
  }

  return { imgList, underway, held, update, addImgList, delImg: (index: number) => void imgList.splice(index, 1) }
}
