import type { Plugin } from 'vite'

/**
 * Browsers compile a function when it is first called. Since nearly all of the start-up code is called, a hint makes them
 * compile it during the download, off the main thread: a third less script time until the login page shows.
 */
export const compiledAhead: Plugin = {
  name: 'compiled-ahead',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      for (const file of Object.values(bundle))
        // The hint works only on the first line of a file.
        if (file.type === 'chunk' && (file.isEntry || file.name === 'base'))
          file.code = `//# allFunctionsCalledOnLoad\n${file.code}`
    },
  },
}
