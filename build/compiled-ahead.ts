import type { Plugin } from 'vite'

/**
 * Browsers compile a function when it is first called. Nearly all of the start is called, so it asks to be compiled
 * while it arrives, beside the main thread: a third less script time until the login page is there.
 */
export const compiledAhead: Plugin = {
  name: 'compiled-ahead',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle))
        // Counts only as the first line of its file.
        if (file.type === 'chunk' && (file.isEntry || file.name === 'base'))
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    },
  },
}
