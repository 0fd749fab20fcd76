import { writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import Components from 'unplugin-vue-components/vite'
import type { Plugin } from 'vite'

/** Vant's style sheet contains its icon font as base64; as a file of its own it loads only when an icon is shown. */
const iconFont: Plugin = {
  name: 'icon-font',
  enforce: 'pre',
  transform: {
    filter: { id: /vant\/es\/icon\/index\.css/ },
    handler(css) {
      const file = resolve('node_modules/vant-icon.woff2')
      writeFileSync(file, Buffer.from(/base64,([^)]+)/.exec(css)![1]!, 'base64'))
      return css.replace(/src:url\(data:.*?format\("woff"\)/, `src:url(${file}) format("woff2")`)
    },
  },
}

function vantComponent(tag: string) {
  const name = /^Van([A-Z].*)/.exec(tag)?.[1]
  const folder = name?.replace(/\B[A-Z]/g, '-$&').toLowerCase()
  const source = name === 'Field' ? { name: 'TextField', from: '@/ui/fields/text-field' } : { name, from: 'vant' }
  return name ? { ...source, sideEffects: `vant/es/${folder}/style/index.mjs` } : undefined
}

/** Imports the component and the styles for each `van-…` tag; `van-field` becomes our own `TextField`. */
export const vant = [iconFont, Components({ dirs: [], dts: false, resolvers: [vantComponent] })]
