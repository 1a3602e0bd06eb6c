// Draws the home page once, with one tab and one item as models, and puts it into the built index.html with its
// styles: see src/firstScreen.ts.
import { readFileSync, writeFileSync } from 'node:fs'
import { Window } from 'happy-dom'
import { build } from 'vite'
import { populateGlobal } from 'vitest/runtime'
import { root } from './prepare.mjs'

const dist = process.argv[2]
const html = readFileSync(`${dist}/index.html`, 'utf8')
const [scriptTag, app] = /<script type="module".*?src="([^"]*)"><\/script>/.exec(html)
const [styleTag, styles] = /<link rel="stylesheet".*?href="([^"]*)">/.exec(html)

const { output } = (
  await build({
    configFile: false,
    logLevel: 'warn',
    resolve: { alias: { '@': `${root}src` } },
    build: {
      write: false,
      target: 'es2022',
      lib: { entry: `${root}src/firstScreen.ts`, formats: ['iife'], name: 'first' },
    },
  })
)[0]

const models = {
  getBottomList: [{ name: '·', is_choice: true }],
  getGoodsListTypeList: [{ name: '·', GoodsBannerImgs: '·', marketPrice: 1, virtually_price: 1, freight: 0 }],
}

/** Says what the models lack, as the built code names it: "…e.brand.trim…". */
function fail(error) {
  const [, file, line, column] = /(file:\S+?):(\d+):(\d+)/.exec(error.stack) ?? []
  const code = file && readFileSync(new URL(file), 'utf8').split('\n')[line - 1]
  const place = code ? ` at "…${code.slice(Math.max(0, column - 40), Number(column) + 8)}…"` : ''
  process.stderr.write(
    `The home page can't be drawn with the models of scripts/firstScreen.mjs: ${error.message}${place}\n`,
  )
  process.exit(1)
}

const window = new Window({ url: 'http://first.screen/' })
window.document.write('<div id="app"></div>')
populateGlobal(globalThis, window, { bindFunctions: true })
globalThis.fetch = async address => {
  const list = models[new URL(address, location.href).pathname.split('/').at(-1)]
  // No other request is ever answered.
  return list ? Response.json({ code: 0, data: { list } }) : new Promise(() => {})
}
process.on('uncaughtException', fail)
console.error = (...noted) => fail(noted.at(-1))
setTimeout(fail, 30_000, new Error('no goods appear'))
await import(`${dist}${app}`)
const drawn = document.getElementById('app')
while (!drawn.querySelector('.goods-card')) await new Promise(resolve => setTimeout(resolve, 10))

const screen = drawn.innerHTML
  .replaceAll(location.origin, '')
  .replace(/<!--.*?-->|=""/g, '')
  .replace(/ src="·[^"]*"/g, '')
  .replace('--rows: 1', '--rows: 3')
const css = readFileSync(dist + styles, 'utf8')
// Why not on iPhones, vite.config.ts tells.
const preload = `navigator.vendor.startsWith('Apple') || document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', crossOrigin: '', href: '${app}' }))`
const parts = [
  [scriptTag, `<script>${preload}</script>${scriptTag}`],
  [
    styleTag,
    `<style>${css}.first { position: fixed; inset: 0; z-index: 1; max-width: 480px; margin: auto; } .first img:not([src]) { visibility: hidden; }</style>`,
  ],
  [
    '<div id="app"></div>',
    `<div id="app"></div><template id="first"><div class="first" aria-hidden="true">${screen}</div></template><script>${output[0].code}</script>`,
  ],
]
writeFileSync(
  `${dist}/index.html`,
  parts.reduce((text, [old, added]) => text.replace(old, () => added), html),
)
process.exit()
