import type { Plugin } from 'vite'

/** A phone loads its script from one file: what the browser fetches when it is needed stands in there from the start. */
export function oneScriptOnPhones(): Plugin {
  return {
    name: 'one-script-on-phones',
    outputOptions: options => options.format === 'iife' ? { ...options, inlineDynamicImports: true, manualChunks: undefined } : options,
  }
}
