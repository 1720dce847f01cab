import type { MaybeRefOrGetter } from 'vue'
import { computed, reactive, ref, toValue } from 'vue'
import { uploadFile } from '@/common/api/system'
import { successCodes } from '@/common/constants'
import { tellFailure } from '@/common/hooks/use-submit'
import { chooseImageWithPermission } from '@/common/utils/permission'
import { $fullLink } from '@/common/utils/tools'

interface UploadedPicture {
  id: number
  /** Its path on the file host: what a page sends on. */
  url: string
  /** What is shown: the file on the phone, or the picture's URL. */
  path: string
}

let count = 0

const nameOf = (url: string, path: string): UploadedPicture => ({ id: ++count, url, path })

/** Pictures that are stored as soon as they are chosen, up to `max`. A failure ends a batch, unless it `skipsFailed`. */
export function useUpdateImg(max = 1, { skipsFailed = false } = {}) {
  const imgList = reactive<UploadedPicture[]>([])
  /** Pictures on their way, in the order in which they were chosen. */
  const underway = ref<string[]>([])
  const held = computed(() => imgList.length + underway.value.length)

  async function store(path: string) {
    const { code, data } = await uploadFile(path).finally(() => underway.value.shift())
    if (!successCodes.includes(code) || !data?.url)
      return
    if (max === 1)
      imgList.length = 0
    imgList.push(nameOf(data.url, path))
  }

  /** Lets the user choose up to `count` pictures, and stores them one after the other. */
  async function update(count: MaybeRefOrGetter<number> = max) {
    const chosen = await chooseImageWithPermission({ count: toValue(count), sizeType: ['compressed'] }).catch(() => undefined) // the user cancelled
    // A double tap opens two choosers, and the first one may have used up the room
    if (!chosen || underway.value.length)
      return
    underway.value = chosen.tempFiles.map(({ tempFilePath }) => tempFilePath).slice(0, toValue(count))
    try {
      for (const path of [...underway.value])
        await (skipsFailed ? store(path).catch(tellFailure) : store(path))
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
