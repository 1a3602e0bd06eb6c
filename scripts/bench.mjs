// Measures the built client in Chromium with a slowed processor, beside hand-written pages that show the same.
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { chromium } from '@playwright/test'
import { installPackages, provideChromium, root, run } from './prepare.mjs'

const port = process.env.PORT ?? '8097'
const origin = `http://localhost:${port}`
const rounds = 5

installPackages()
const executablePath = provideChromium()
run('npx', ['vite', 'build', '--logLevel', 'warn'])
const mall = spawn('node_modules/.bin/tsx', ['mall/start.ts'], {
  cwd: root,
  env: { ...process.env, PORT: port },
  stdio: ['ignore', 'pipe', 'inherit'],
})
await once(mall.stdout, 'data')
const browser = await chromium.launch({ executablePath })

const median = values => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]
const ms = value => `${value.toFixed(0)} ms`
const report = (what, value, aim) => console.log(`${what.padEnd(46)}${value.padStart(12)}   ${aim}`)

/** A fresh phone with a processor four times slower and, on request, a slow connection. */
async function openPhone({ slowNetwork = false } = {}) {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
  })
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  if (slowNetwork) {
    await tools.send('Network.enable')
    await tools.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 150,
      downloadThroughput: 200_000,
      uploadThroughput: 90_000,
    })
  }
  return { context, page, tools }
}

/** Milliseconds from the request of a page until an element matches. */
async function timeUntil(selector, address, { html, ...network } = {}) {
  const times = []
  for (let round = 0; round < rounds; round++) {
    const { context, page } = await openPhone(network)
    if (html) await page.route(address, route => route.fulfill({ contentType: 'text/html', body: html }))
    await page.addInitScript(wanted => {
      const look = () => {
        if (document.querySelector(wanted)) window.seenAt = performance.now()
        else requestAnimationFrame(look)
      }
      requestAnimationFrame(look)
    }, selector)
    await page.goto(address)
    times.push(await (await page.waitForFunction(() => window.seenAt)).jsonValue())
    await context.close()
  }
  return median(times)
}

/** What the first screen transfers, by kind. */
async function firstScreenWeight() {
  const { context, page, tools } = await openPhone()
  const weights = { Script: 0, Stylesheet: 0 }
  const kinds = new Map()
  await tools.send('Network.enable')
  tools.on('Network.responseReceived', ({ requestId, type }) => kinds.set(requestId, type))
  tools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (kinds.get(requestId) in weights) weights[kinds.get(requestId)] += encodedDataLength
  })
  await page.goto(origin, { waitUntil: 'networkidle' })
  await context.close()
  return weights
}

const barByHand = `<!doctype html><meta name="viewport" content="width=device-width">
<style>nav{position:fixed;bottom:0;display:flex;width:100%}button{flex:1;border:0}img{display:block;margin:auto}</style>
<nav></nav><script>
fetch('/api/bottom/getBottomList').then(r => r.json()).then(({ data }) => {
  for (const { name, icon } of data.list) {
    const button = document.createElement('button')
    button.append(Object.assign(new Image(24, 24), { src: icon }), name)
    document.querySelector('nav').append(button)
  }
})</script>`

const cardsByHand = `<!doctype html><meta name="viewport" content="width=device-width">
<style>main{display:grid;grid-template-columns:1fr 1fr;gap:8px}img{width:100%;aspect-ratio:1}</style>
<main></main><script>
const answers = ['/api/shop_goods/getGoodsListTypeList?searchType=1',
  '/api/goods_categories/NoLogIngetGoods_categoriesList?page=1&pageSize=10'].map(url => fetch(url).then(r => r.json()))
Promise.all(answers).then(pages => {
  for (const { ID, name, GoodsBannerImgs, marketPrice } of pages.flatMap(page => page.data.list)) {
    const card = Object.assign(document.createElement('a'), { className: 'goods-card', href: '#/pages/goods/goods?id=' + ID })
    const picture = Object.assign(new Image(), { loading: 'lazy', src: GoodsBannerImgs.split(',')[0] + '?h=200' })
    card.append(picture, name, ' ¥' + (marketPrice / 100).toFixed(2))
    document.querySelector('main').append(card)
  }
})</script>`

/** Scrolls a feed of 2,000 cards for some seconds at the speed of a quick finger. */
async function scrollLongFeed() {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
  })
  const page = await context.newPage()
  await page.route('**/NoLogIngetGoods_categoriesList*', async route => {
    const { code, data } = await (await route.fetch()).json()
    await route.fulfill({ json: { code, data: { ...data, list: Array(50).fill(data.list).flat() } } })
  })
  await page.goto(origin)
  const measured = await page.evaluate(async () => {
    const frame = () => new Promise(requestAnimationFrame)
    const main = document.querySelector('main')
    const cards = () => document.querySelectorAll('.goods-card').length
    while (cards() < 2000) {
      main.scrollTo(0, main.scrollHeight)
      await frame()
    }
    main.scrollTo(0, 0)
    await new Promise(resolve => setTimeout(resolve, 1000))

    let longest = 0
    const watcher = new PerformanceObserver(list => {
      for (const { duration } of list.getEntries()) longest = Math.max(longest, duration)
    })
    watcher.observe({ type: 'longtask' })
    const frames = []
    let last = await frame()
    for (let count = 0; count < 600; count++) {
      main.scrollBy(0, 80)
      const now = await frame()
      frames.push(now - last)
      last = now
    }
    return { frames, longest, cards: cards() }
  })
  const tools = await context.newCDPSession(page)
  await tools.send('HeapProfiler.collectGarbage')
  const { usedSize } = await tools.send('Runtime.getHeapUsage')
  await context.close()
  return { ...measured, memory: usedSize }
}

async function openAndClose() {
  const { context, page } = await openPhone()
  await page.goto(origin, { waitUntil: 'networkidle' })
  const times = await page.evaluate(async () => {
    const seen = (count, change) =>
      new Promise(resolve => {
        const start = performance.now()
        const look = () => {
          if (history.state.position === count && document.querySelector('h1'))
            resolve(performance.now() - start)
          else requestAnimationFrame(look)
        }
        change()
        requestAnimationFrame(look)
      })
    const route = index => () => (location.hash = `/pages/user/setting/setting?n=${index}`)
    for (let index = 1; index < 20; index++) await seen(index, route(index))
    const open = await seen(20, route(20))
    const close = await seen(19, () => history.back())
    return { open, close }
  })
  await context.close()
  return times
}

try {
  const { Script, Stylesheet } = await firstScreenWeight()
  report('first screen: script', `${(Script / 1000).toFixed(1)} kB`, 'at most 110 kB')
  report('first screen: style', `${(Stylesheet / 1000).toFixed(1)} kB`, '')

  const bar = await timeUntil('nav img', origin)
  const byHand = await timeUntil('nav img', `${origin}/by-hand`, { html: barByHand })
  report('tab bar shows', ms(bar), '')
  report('tab bar shows, by hand', ms(byHand), '')
  report('ratio', (bar / byHand).toFixed(2), 'at most 1.5')

  const { open, close } = await openAndClose()
  report('a page opens on a stack of 20', ms(open), 'under 100 ms')
  report('a page closes on a stack of 20', ms(close), 'under 100 ms')

  const slow = { slowNetwork: true }
  const cards = await timeUntil('.goods-card img', origin, slow)
  const cardsHand = await timeUntil('.goods-card img', `${origin}/by-hand`, { ...slow, html: cardsByHand })
  report('first goods show, slow connection', ms(cards), '')
  report('first goods show, by hand', ms(cardsHand), '')
  report('ratio', (cards / cardsHand).toFixed(2), 'at most 1.3')

  const feed = await scrollLongFeed()
  const slowest = feed.frames.toSorted((a, b) => a - b)[Math.floor(feed.frames.length * 0.95)]
  report(`scrolling ${feed.cards} cards: 95 % of frames`, `${slowest.toFixed(1)} ms`, 'under 20 ms')
  report('scrolling: longest task', ms(feed.longest), 'none over 50 ms')
  report('scrolling: memory', `${(feed.memory / 1e6).toFixed(1)} MB`, '')
} finally {
  await browser.close()
  mall.kill()
}
