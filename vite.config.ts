import vue from '@vitejs/plugin-vue'
import { playwright } from '@vitest/browser-playwright'
import { VitePWA } from 'vite-plugin-pwa'
import { defineConfig } from 'vitest/config'
import type { Reporter } from 'vitest/node'
import { areaFile, pieceFile } from './build/area-files.ts'
import { browser } from './build/chromium.js'
import { compiledAhead } from './build/compiled-ahead.ts'
import { contentPolicy } from './build/content-policy.ts'
import { sandbox } from './build/sandbox.ts'
import { settings } from './build/settings.ts'
import { vant } from './build/vant.ts'

/** Ends a test run with the tests that are unsteady, and a line that scripts can read. */
const closingLine: Reporter = {
  onTestRunEnd(modules) {
    const those = (state: 'passed' | 'failed' | 'skipped') =>
      modules.flatMap((module) => [...module.children.allTests(state)])
    for (const test of those('skipped')) {
      const result = test.result()
      if ('note' in result && result.note) console.log(`Left out: “${test.name}”, since ${result.note}`)
    }
    for (const test of those('passed')) {
      if (!test.diagnostic()?.flaky) continue
      const [error] = test.result().errors ?? []
      const [cause] = String(error?.message).split('\n')
      console.log(`Failed once, passed when run again: “${test.name}” in ${test.module.relativeModuleId} (${cause})`)
    }
    console.log(
      `${those('passed').length} passed, ${those('failed').length} failed, ${those('skipped').length} skipped`,
    )
  },
}

// With NODE_ENV "test", Vant gives all fields the same id, and labels point to the wrong field.
if (process.env.VITEST) process.env.NODE_ENV = 'development'

/** The service worker caches the code of all pages, but never answers of the back ends. */
const offlineCopy = () =>
  VitePWA({
    injectRegister: null,
    manifest: false,
    workbox: {
      clientsClaim: true,
      navigateFallback: null,
      importScripts: ['push-worker.js'],
      globPatterns: ['**/*.{html,js,css,woff2,wasm,svg,png,mp3,webmanifest}'],
    },
  })

const shared = /src.(core|phone|ui).(?!.*chart)/i

const phone = { width: 390, height: 844 }

/** A busy machine can make tests slow or stumble. One that passes only when it is run again is named by `closingLine`. */
const patience = { expect: { poll: { timeout: 60_000 } }, testTimeout: 300_000, hookTimeout: 300_000, retry: 1 }

export default defineConfig(({ mode }) => ({
  plugins: [
    vue({ features: { optionsAPI: false } }),
    ...vant,
    compiledAhead,
    settings,
    contentPolicy,
    sandbox,
    mode === 'deploy' && offlineCopy(),
  ],
  resolve: { alias: { '@': '/src' } },
  optimizeDeps: {
    include: ['vant', 'vant/es/*/style/index.mjs', 'axe-core', 'dompurify', '@handlebars/parser', 'uqr'],
  },
  build: {
    // `index.html` tells users of older browsers to update.
    target: ['chrome111', 'safari16.4', 'firefox121'],
    // `npm start` must not overwrite `dist/`, which is deployed.
    outDir: mode === 'deploy' ? 'dist' : 'node_modules/.started',
    // The polyfill would lie in the one file that the start preloads.
    modulePreload: { polyfill: false },
    // The charts are larger than Vite's usual limit, and load only with the pages that need them.
    chunkSizeWarningLimit: 1000,
    // Every file imports "base" by its hashed name. Nothing that imports the pages may lie in it, or a change in one page
    // would rename all files, and phones would download them anew.
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { name: 'base', tags: ['$initial'], test: /^(?!.*(main\.ts|start\.ts|index\.html))/ },
            // Three files for what many pages share: on a slow network, twenty small requests take seconds.
            { name: 'controls', test: /node_modules.(vant|@vant)|controls\.css/ },
            { name: pieceFile, debugName: 'pieces', test: shared, minShareCount: 5 },
            { name: 'tables', test: shared, minShareCount: 5 },
            // Without dependencies that other areas import too: these would have to load this area's pages for them.
            { name: areaFile, debugName: 'areas', includeDependenciesRecursively: false },
          ],
        },
      },
    },
  },
  test: {
    reporters: ['dot', closingLine],
    ...patience,
    projects: [
      {
        extends: true,
        test: {
          name: 'pages',
          include: ['tests/**/*.test.ts'],
          exclude: ['tests/built/**'],
          setupFiles: ['tests/setup.ts'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            // While other programs start, so does the browser, slowly.
            connectTimeout: 240_000,
            provider: playwright({
              // Vite compiles a page when it is first opened, which takes seconds while other test files run.
              actionTimeout: 60_000,
              launchOptions: { executablePath: browser(), args: ['--js-flags=--expose-gc'] },
              contextOptions: { hasTouch: true, viewport: phone },
            }),
            instances: [{ browser: 'chromium', viewport: phone }],
          },
        },
      },
      // Tests of the built app, after the others: their builds need the whole machine.
      {
        test: {
          name: 'built',
          include: ['tests/built/*.test.ts'],
          sequence: { groupOrder: 1 },
          ...patience,
        },
      },
    ],
  },
}))
