import type { startPhone } from './phone'
import { basename } from 'node:path'
import { expect, inject } from 'vitest'
import { native } from './native'
import { isIPhone } from './system'

type Uploaded = (upload: { responseText?: string }, status: number) => void

/**
 * Members of `plus` for a phone whose user allows everything and picks these files, given by name with their content.
 * Those that end in ".svg" are pictures.
 */
export function album(files: Record<string, string>) {
  function createUpload(url: string, _options: object, done: Uploaded) {
    const headers: Record<string, string> = {}
    const body = new FormData()
    return native({
      setRequestHeader: (name: string, value: string) => void (headers[name] = value),
      addData: (name: string, value: string) => body.append(name, value),
      addFile(path: string, { key }: { key: string }) {
        const name = basename(path)
        body.append(key, new Blob([files[name]], { type: name.endsWith('.svg') ? 'image/svg+xml' : 'text/plain' }), name)
      },
      start: () => fetch(new URL(url, inject('origin')), { method: 'POST', headers, body })
        .then(async response => done({ responseText: await response.text() }, response.status), () => done({}, 0)),
    })
  }

  return {
    gallery: native({ pick: (done: (picked: object) => void) => done({ files: Object.keys(files).map(name => `file:///album/${name}`) }) }),
    io: native({
      convertLocalFileSystemURL: (path: string) => path,
      resolveLocalFileSystemURL: (_path: string, found: (entry: object) => void) =>
        found(native({ getMetadata: (done: (data: object) => void) => done({ size: 1 }) })),
    }),
    uploader: native({ createUpload }),
  }
}

/** Takes the first pictures from the album. On Android the app says before why it needs the album and the camera. */
export async function pickFirst({ answer }: Pick<Awaited<ReturnType<typeof startPhone>>, 'answer'>) {
  for (const permission of isIPhone ? [] : ['读取权限', '摄像头权限'])
    expect(await answer('确定')).toContain(permission)
  await answer('从相册选择')
}
