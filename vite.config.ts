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
import { vant } from './build/vant.ts'

/** The last line of a test run, plain for whoever reads it by machine. */
const closingLine: Reporter = {
  onTestRunEnd(modules) {
    const those = (state: 'passed' | 'failed' | 'skipped') =>
      modules.flatMap((module) => [...module.children.allTests(state)])
    for (const test of those('skipped')) {
      const result = test.result()
      if ('note' in result && result.note) console.log(`Left out: “${test.name}”, since ${result.note}`)
    }
    console.log(
      `${those('passed').length} passed, ${those('failed').length} failed, ${those('skipped').length} skipped`,
    )
  },
}

// Under "test", Vant gives all fields one id, and no label finds its own.
if (process.env.VITEST) process.env.NODE_ENV = 'development'

/** The copy on the phone holds every page's code; the servers' own addresses are never answered from it. */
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

export default defineConfig(({ mode }) => ({
  plugins: [
    vue({ features: { optionsAPI: false } }),
    ...vant,
    compiledAhead,
    contentPolicy,
    sandbox,
    mode === 'deploy' && offlineCopy(),
  ],
  resolve: { alias: { '@': '/src' } },
  optimizeDeps: {
    include: ['vant', 'vant/es/*/style/index.mjs', 'axe-core', 'dompurify', '@handlebars/parser', 'qrcode'],
  },
  build: {
    // `index.html` turns older ones away.
    target: ['chrome111', 'safari16.4', 'firefox121'],
    // `npm start` leaves the folder that is deployed alone.
    outDir: mode === 'deploy' ? 'dist' : 'node_modules/.started',
    // Charts are large and load with the pages that draw.
    chunkSizeWarningLimit: 1000,
    // A change in one page renames three files and no other: every page names this group's file, so nothing that names
    // the pages may lie in it.
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { name: 'base', tags: ['$initial'], test: /^(?!.*(main\.ts|start\.ts|index\.html))/ },
            // What many pages share comes in three files: twenty small ones take seconds where each answer does.
            { name: 'controls', test: /node_modules.(vant|@vant)/ },
            { name: pieceFile, debugName: 'pieces', test: shared, minShareCount: 5 },
            { name: 'tables', test: shared, minShareCount: 5 },
            // What other areas import too stays out: they would have to fetch this one's pages for it.
            { name: areaFile, debugName: 'areas', includeDependenciesRecursively: false },
          ],
        },
      },
    },
  },
  test: {
    reporters: ['dot', closingLine],
    expect: { poll: { timeout: 10_000 } },
    testTimeout: 90_000,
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
            provider: playwright({
              // A page is compiled when it is first opened, while seven other files of tests do the same.
              actionTimeout: 10_000,
              launchOptions: { executablePath: browser(), args: ['--js-flags=--expose-gc'] },
              contextOptions: { hasTouch: true, viewport: phone },
            }),
            instances: [{ browser: 'chromium', viewport: phone }],
          },
        },
      },
      // The app as it ships, driven from outside.
      { test: { name: 'built', include: ['tests/built/*.test.ts'] } },
    ],
  },
}))
