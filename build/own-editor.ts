import type { Plugin } from 'vite'
import { readFileSync } from 'node:fs'
import process from 'node:process'

/** Each script by how its URL begins on the public host, and by its name among the phone build's files. */
const scripts = { 'quill@': '__uniappquill.js', '@highlightjs/': '__uniappquillhighlight.js', 'quill-image-resize': '__uniappquillimageresize.js' }

const read = (name: string) => readFileSync(`node_modules/@dcloudio/uni-app-vite/lib/template/${name}`)

function withOwnScripts(code: string) {
  return Object.entries(scripts).reduce((text, [start, name]) => text.replace(new RegExp(`https://unpkg\\.com/${start}[^"]+`), name), code)
}

/** The browser's editor would fetch its scripts from a public host. It gets those that the phone build carries, from the app's own origin. */
export function ownEditor(): Plugin {
  return {
    name: 'own-editor',
    apply: () => process.env.UNI_PLATFORM === 'h5',
    transform: code => code.includes('https://unpkg.com/quill@') ? { code: withOwnScripts(code), map: null } : undefined,
    configureServer({ middlewares }) {
      for (const name of Object.values(scripts))
        middlewares.use(`/${name}`, (_, response) => response.setHeader('content-type', 'text/javascript').end(read(name)))
    },
    generateBundle() {
      for (const fileName of Object.values(scripts))
        this.emitFile({ type: 'asset', fileName, source: read(fileName) })
    },
  }
}
