import type { Plugin } from 'vite'
import process from 'node:process'

/** A phone loads one script file, so the browser's lazy imports become static ones. */
export function oneScriptOnPhones(): Plugin {
  return {
    name: 'one-script-on-phones',
    // The runtime collects a page's styles along plain imports only
    transform(code, id) {
      const late = process.env.UNI_PLATFORM === 'app' && id.includes('/src/') && !id.includes('pages-json') && code.match(/(?<=import\()(['"])[^'"]+\.vue\1/g)
      return late ? `${code}\n${late.map(path => `import ${path}`).join('\n')}` : undefined
    },
    outputOptions: options => options.format === 'iife' ? { ...options, inlineDynamicImports: true, manualChunks: undefined } : options,
  }
}
