import { execFileSync } from 'node:child_process'
import { basename, resolve } from 'node:path'
import { fileURLToPath } from 'node:url'
import { brotliCompressSync } from 'node:zlib'
import vue from '@vitejs/plugin-vue'
import { VantResolver } from '@vant/auto-import-resolver'
import { tsImport } from 'tsx/esm/api'
import components from 'unplugin-vue-components/vite'
import { loadEnv, type Plugin } from 'vite'
import { defineConfig } from 'vitest/config'

/** 1rpx is 1/750 of the app's column; `--rpx` is set in src/styles/base.css. */
const rpx = {
  postcssPlugin: 'rpx',
  Declaration(declaration: { value: string }) {
    if (declaration.value.includes('rpx')) {
      declaration.value = declaration.value.replace(/(-?[\d.]+)rpx\b/g, 'calc($1 * var(--rpx))')
    }
  },
}

/** Scripts and styles are compressed once, and better than a server can do it while somebody waits. */
const compressed: Plugin = {
  name: 'compressed',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      for (const [fileName, file] of Object.entries(files)) {
        if (!/\.(js|css)$/.test(fileName)) continue
        const source = brotliCompressSync(file.type === 'chunk' ? file.code : file.source)
        this.emitFile({ type: 'asset', fileName: `${fileName}.br`, source })
      }
    },
  },
}

/** index.html names this setting, which may be unset: Vite by itself would then leave the name standing. */
const webOrigin: Plugin = {
  name: 'web-origin',
  config: (_, { mode }) => ({
    define: { 'import.meta.env.VITE_WEB_ORIGIN': JSON.stringify(loadEnv(mode, '.').VITE_WEB_ORIGIN ?? '') },
  }),
}

/** The logo, the default avatars and the like come with the app, so that it needs no server for them. */
const ownPictures: Plugin = {
  name: 'own-pictures',
  apply: 'build',
  async generateBundle() {
    const { drawAppPictures } = await tsImport('./mall/appPictures.ts', import.meta.url)
    for (const picture of await drawAppPictures()) this.emitFile({ type: 'asset', ...picture })
  },
}

/** Tells the service worker which files make up this version. */
const ownFiles: Plugin = {
  name: 'own-files',
  apply: 'build',
  generateBundle: {
    order: 'post',
    handler(_, files) {
      const worker = files['sw.js']
      if (worker?.type !== 'chunk') return
      const paths = (pattern: RegExp) =>
        JSON.stringify(Object.keys(files).flatMap(name => (pattern.test(name) ? `/${name}` : [])))
      worker.code = `const ownFiles=${paths(/^assets\/.*\.(js|css)$/)},ownPictures=${paths(/^pictures\//)};${worker.code}`
    },
  },
}

/**
 * The browsers of iPhones never ask again for a script whose preloading failed, so nothing is preloaded there.
 * Instead, each script that is fetched when it is needed names all that it needs, and that is asked for at once.
 */
const preloading: Plugin = {
  name: 'preloading',
  apply: 'build',
  transform: {
    filter: { id: /vite\/preload-helper/ },
    handler: code => code.replace('scriptRel =', 'scriptRel = navigator.vendor.startsWith("Apple") ? "" :'),
  },
  renderChunk(code, { isDynamicEntry, imports }, _, { chunks }) {
    if (!isDynamicEntry) return
    const all = new Set(imports)
    // What is added meanwhile has its turn too.
    for (const name of all) chunks[name]?.imports.forEach(further => all.add(further))
    const further = [...all].slice(imports.length)
    return code + further.map(name => `;import './${basename(name)}'`).join('')
  },
}

/** See scripts/firstScreen.mjs. */
const firstScreen: Plugin = {
  name: 'first-screen',
  apply: 'build',
  writeBundle: {
    order: 'post',
    handler: ({ dir = 'dist' }) =>
      void execFileSync('node', ['scripts/firstScreen.mjs', resolve(dir)], { stdio: 'inherit' }),
  },
}

const mall = `http://localhost:${process.env.MALL_PORT ?? 8080}`

export default defineConfig({
  plugins: [
    vue(),
    components({ dirs: [], resolvers: [VantResolver()], dts: '.cache/components.d.ts' }),
    webOrigin,
    ownPictures,
    ownFiles,
    preloading,
    compressed,
    firstScreen,
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  css: { postcss: { plugins: [rpx] } },
  // No component here or in the control kit uses Vue's options API.
  define: { __VUE_OPTIONS_API__: 'false' },
  build: {
    target: 'es2022',
    modulePreload: { polyfill: false },
    chunkSizeWarningLimit: 600,
    rollupOptions: {
      checks: { pluginTimings: false },
      input: ['index.html', 'src/worker.ts'],
      output: {
        entryFileNames: ({ name }) => (name === 'worker' ? 'sw.js' : 'assets/[name]-[hash].js'),
      },
    },
  },
  server: {
    proxy: Object.fromEntries(
      [
        '/api',
        '/market',
        '/mq',
        '/uploads',
        '/pictures',
        '/operator',
        '/manage',
        '/outside',
        '/trade',
        '/taxation',
      ].map(path => [path, { target: mall, ws: path === '/mq' }]),
    ),
  },
  // A test that needs a DOM begins with `// @vitest-environment happy-dom`.
  test: {
    pool: 'threads',
    silent: 'passed-only',
    include: ['src/**/*.test.ts', 'mall/**/*.test.ts'],
    // Only for what hangs: on a busy machine a mall takes seconds to begin.
    testTimeout: 60_000,
    hookTimeout: 60_000,
  },
})
